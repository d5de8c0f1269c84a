/*
 * Builds the demo articles of two content-management systems, the community's and the street
 * office's. Titles and leads stand in short lists; `published` turns a list into the articles of
 * one channel, where the position in the list decides age, hits and the `isTop` mark. A few
 * articles are then changed by index, to bring up a film, a missing picture, a link and a very
 * high hit count. One id counter serves both systems, so the order of the calls decides the ids.
 */
import { idsAfter } from '../../server/ids'
import { daysAgo } from '../../server/time'
import type { Article, Cms } from './articles'

type Piece = [title: string, lead: string]

/**
 * Order matters in this list and in those below: the first piece becomes the newest article. With
 * 23 notices three days apart, the last is 1 + 22 * 3 = 67 days old.
 */
const notices: Piece[] = [
  ['关于开展老旧小区燃气安全入户检查工作的温馨通知', '为保障居民用气安全，燃气公司将于本周起对辖区老旧小区开展入户检查，请家中留人。'],
  ['周六上午停水通知', '因管网检修，周六上午八时至十二时清源路沿线暂停供水，请提前储水。'],
  ['社区老年食堂本月菜单及优惠办法', '六十五岁以上老人凭优待证用餐享受八折优惠，行动不便者可预约送餐。'],
  ['城乡居民医疗保险集中缴费提醒', '集中缴费期即将结束，未缴费居民可在手机上办理，也可到社区服务中心由工作人员协助。'],
  ['关于规范电动自行车停放和充电的通告', '严禁电动自行车进楼入户充电，小区东门新增二十个充电车位，欢迎使用。'],
  ['冬季流感疫苗接种开始预约', '六十岁以上老人和三至十七岁学生可在社区卫生服务站预约接种，请携带身份证件。'],
  ['免费法律咨询日安排', '每月第二个周五下午，社区邀请律师在一楼接待室提供婚姻、继承、劳动方面的免费咨询。'],
  ['高龄津贴年度资格认证提醒', '年满八十周岁的老人请在月底前完成认证，网格员可上门协助。'],
  ['小区南门道路施工绕行提示', '施工期为十天，行人请走西侧便道，机动车由北门进出。'],
  ['社区图书室延长开放时间', '自下周起，图书室周末开放至晚上八点，并新增儿童绘本专区。'],
  ['关于征集楼道微改造意见的公告', '现就扶手、照明、休息椅的安装位置征集意见，可向网格员反映或在手机上提交。'],
  ['残疾人证换发办理须知', '证件有效期不足三个月的居民可提前申请换发，需近期免冠照片两张。'],
  ['垃圾分类投放点调整公告', '三号楼投放点迁至北门西侧，早六点半至九点、晚六点至九点有志愿者值守。'],
  ['暑期儿童托管班报名通知', '面向一至四年级学生，提供作业辅导和手工课程，名额四十人，报满即止。'],
  ['灵活就业人员社保补贴申报', '符合条件的居民可按季度申报，所需材料请见社区公告栏。'],
  ['关于清理楼道堆物的温馨提示', '楼道是生命通道，请在本周日前自行清理，逾期由物业统一处理。'],
  ['社区广场舞时间约定', '经居民议事会商定，广场活动晚上九点结束，音量请控制在适当范围。'],
  ['汛期安全提醒', '近期降雨较多，请收好阳台物品，低洼处车辆及时挪移，遇险情拨打值班电话。'],
  ['公益理发服务恢复开放', '每周二上午，志愿者在活动室为七十岁以上老人免费理发。'],
  ['户籍与居住信息核对工作开始', '网格员将佩戴工作证入户核对信息，请居民配合，谨防冒充人员。'],
  ['家庭医生签约服务介绍', '签约居民可享受健康档案、慢病随访、优先转诊等服务，签约免费。'],
  ['小区公共区域消杀安排', '周四下午对楼道、地下车库进行消杀，请看护好儿童和宠物。'],
  ['业主委员会换届选举公告', '候选人名单已公示，投票时间为下周末两天，请业主积极参加。'],
]

const news: Piece[] = [
  ['党员志愿者走进独居老人家中送温暖', '清晨七点半，志愿者们提着米面和日用品敲开了老人的家门，陪老人聊天、检查水电。'],
  ['社区举办邻里节，百家宴上话家常', '来自十二栋楼的居民带来拿手菜，老邻居和新住户围坐一桌，广场上笑声不断。'],
  ['楼道换上声控灯，居民夜归不再摸黑', '从居民反映到全部更换只用了三天，网格员和物业一起逐层检查。'],
  ['青年突击队助力老旧小区清洁', '四十余名青年清理卫生死角，运走废旧家具三车，小区面貌焕然一新。'],
  ['议事会上谈停车，新增车位五十个', '经过三轮协商，闲置空地改造为停车区，方案获得绝大多数居民同意。'],
  ['社区合唱团在全市比赛中获奖', '平均年龄六十三岁的合唱团坚持排练半年，演唱的曲目打动了评委。'],
  ['“流动办事窗口”开进居民楼', '工作人员带着设备上门，为行动不便的居民办理证件和补贴申请。'],
  ['孩子们的小小菜园丰收了', '十六个家庭认领的菜地迎来收获，部分蔬菜送到了老年食堂。'],
  ['消防演练进小区，人人会用灭火器', '消防员现场讲解逃生要点，两百多位居民参与了模拟疏散。'],
  ['网格员小林的一天', '走访十二户、协调两起纠纷、帮老人取回快递，这是她平常的一天。'],
]

/**
 * The home-care piece has to stay first, as `seedCms` gives the article at index 0 the long body
 * of `homeCare`.
 */
const policies: Piece[] = [
  ['居家养老服务补贴政策解读', '符合条件的老人每月可获得助餐、助洁、助医服务补贴，由社区评估后发放。'],
  ['老旧小区加装电梯办事指南', '单元业主达成一致后可提出申请，财政按标准给予补助。'],
  ['灵活就业人员参保缴费问答', '就参保条件、缴费档次和待遇计算等常见问题作出说明。'],
  ['生育保险待遇申领流程', '申领人可在手机上提交材料，审核通过后五个工作日内到账。'],
  ['最低生活保障申请条件说明', '以家庭人均收入和财产状况为依据，由社区受理、街道审核确认。'],
  ['住房公积金提取新规', '支持按月提取用于支付房租，手续进一步简化。'],
  ['未成年人保护法要点', '家庭、学校、社会共同负责，发现侵害线索应当及时报告。'],
  ['反电信诈骗知识手册', '不轻信、不透露、不转账，遇到可疑电话先与社区民警核实。'],
  ['残疾人两项补贴标准调整', '困难残疾人生活补贴和重度残疾人护理补贴标准均有提高。'],
  ['退役军人优待证申领说明', '可就近在街道退役军人服务站提交申请，也可预约上门办理。'],
  ['城市养犬管理办法', '办理登记、按时免疫、出门牵绳，共同维护整洁安全的环境。'],
  ['垃圾分类管理条例解读', '明确四类垃圾的投放要求和物业的管理责任。'],
]

const slides: Piece[] = [
  ['美好社区，从邻里守望开始', '每一次敲门，都是一次问候。'],
  ['志愿服务招募进行中', '成为志愿者，让社区多一份温暖。'],
  ['民意征集在行动', '您的每一条意见，我们都认真对待。'],
]

const streetNews: Piece[] = [
  ['街道便民服务中心完成升级改造', '新增自助办理区和母婴室，平均等候时间缩短一半。'],
  ['街道召开基层治理工作推进会', '会议总结了上季度工作，部署了网格走访和民意办理重点任务。'],
  ['“口袋公园”在老街落成', '利用零散空地建成的三处小公园向居民开放。'],
  ['街道举办社区工作者技能比赛', '来自各社区的选手就入户沟通、应急处置等项目展开比拼。'],
  ['夜间巡逻队守护平安', '街道、派出所和志愿者组成联合巡逻队，每晚覆盖主要路段。'],
  ['辖区企业与社区结对共建', '十二家企业认领了助老、助学等服务项目。'],
  ['街道组织换季应急物资检查', '对各社区的物资储备和值班安排进行了抽查。'],
  ['文化惠民演出走进小区', '地方戏、快板和器乐合奏轮番上演。'],
  ['街道完成老旧管网改造一期', '惠及八个小区两千三百余户居民。'],
  ['健康讲座月月有', '邀请专家讲解慢病管理和合理用药。'],
  ['社区工作者读书分享会', '大家围绕如何做好群众工作交流了心得。'],
  ['青少年暑期实践活动启动', '孩子们走进消防站、图书馆和菜场，体验不同的岗位。'],
]

const streetNotices: Piece[] = [
  ['街道办事处节假日值班安排', '节假日期间窗口正常受理紧急事项，值班电话二十四小时畅通。'],
  ['关于公开征求街区更新方案意见的公告', '方案文本可在街道办事处查阅，意见征集期为三十天。'],
  ['公益性岗位招聘公告', '现面向辖区居民招聘协管员八名，报名截止到月底。'],
  ['临时交通管制通知', '因举办健步走活动，周日上午学府路部分路段实行临时管制。'],
  ['便民服务中心窗口调整公告', '社保和就业业务统一调整至二楼办理。'],
]

/** What collectors have reported: the first two are still being seen to. */
const problems: Piece[] = [
  ['清源路3号2栋在地图上的位置偏西', '现场核对，偏差约四十米。'],
  ['晴川路沿街门面缺少户室编码', '新隔出的两间门面尚未编码。'],
  ['学府路5号门牌与登记地址不一致', '已按现场门牌更正。'],
]

const contact = '<p>如有疑问，请联系本网格网格员或拨打社区服务电话。感谢您的理解与支持！</p>'

const pictureIn = (name: string) => `<img src="https://cms.civora.example/files/${name}">`

const film = '/files/civora/cms/film.mp4'

/** A long article, as an editor writes it. */
const homeCare = `
<p style="text-indent: 32px; font-size: 16px">符合条件的老人每月可获得<b>助餐、助洁、助医</b>服务补贴，由社区评估后发放。</p>
<h2>一、谁可以申请</h2>
<ul><li>具有本市户籍，年满六十周岁；</li><li>经评估为轻度及以上失能，或年满八十周岁且独居；</li><li>未入住养老机构。</li></ul>
<figure>${pictureIn('home-care-meal.jpg')}<figcaption>老年食堂每天中午送餐上门</figcaption></figure>
<h2>二、补贴标准</h2>
<table>
  <tr><th>评估等级</th><th>每月补贴</th><th>助餐</th><th>助洁</th><th>助医</th><th>复评周期</th></tr>
  <tr><td>轻度失能</td><td>200元</td><td>每日一餐</td><td>每月两次</td><td>每季一次</td><td>十二个月</td></tr>
  <tr><td>中度失能</td><td>400元</td><td>每日两餐</td><td>每周一次</td><td>每月一次</td><td>十二个月</td></tr>
  <tr><td>重度失能</td><td>600元</td><td>每日三餐</td><td>每周两次</td><td>每月两次</td><td>六个月</td></tr>
</table>
<h2>三、怎样办理</h2>
<ol><li>带身份证和户口簿到社区服务中心申请；</li><li>评估员在十个工作日内上门；</li><li>公示五天，次月起享受补贴。</li></ol>
<p>${pictureIn('home-care-desk.jpg')}${pictureIn('home-care-visit.jpg')}</p>${contact}`

/** Two systems: the community's own, and the street office's ("jiedao"). */
export function seedCms() {
  // Shared by all calls of `published` below. Articles that `slice` drops again have used up their
  // ids too, which leaves gaps.
  const nextId = idsAfter(0)

  /** A channel's articles, some days apart. */
  const published = (channelId: number, channelName: string, pieces: Piece[], daysApart: number): Article[] =>
    pieces.map(([title, lead], i) => {
      // Taken once for each article, because the record, the picture's name and the body must
      // agree on it.
      const id = nextId()
      const picture = `article-${id}.jpg`
      // Hits fall by 13 from one article to the next older one but stay above zero: the ten news
      // items run from 36 + 10 * 17 = 206 down to 206 - 9 * 13 = 89.
      return {
        id,
        channelId,
        channelName,
        title,
        imagePath: [`/files/civora/cms/${picture}`],
        addDate: daysAgo(1 + i * daysApart),
        hits: 36 + pieces.length * 17 - i * 13,
        isTop: i < 5,
        videoFilePath: [],
        content: `<p>${lead}</p><p>${pictureIn(picture)}</p>${contact}`,
      }
    })

  // These four lists are kept in variables because single articles are changed below. The fixed
  // indexes need at least four pieces in a list.
  const communityNews = published(12, '社区新闻', news, 4)
  const communityNotices = published(13, '通知公告', notices, 3)
  const communityPolicies = published(14, '政策宣传', policies, 9)
  const officeNews = published(1, '街道新闻', streetNews, 5)
  communityPolicies[0]!.content = homeCare
  for (const articles of [communityNews, communityPolicies, officeNews]) articles[1]!.videoFilePath = [film]
  // Only `imagePath` is emptied, so the row in a list has no picture while the body still shows
  // one.
  for (const articles of [communityNotices, communityPolicies, officeNews]) articles[2]!.imagePath = []
  // A path without a host: `rowOf` completes it from the URL of the request.
  for (const articles of [communityNews, communityPolicies, officeNews]) articles[3]!.linkUrl = '/jiedao/notices'
  communityNews[1]!.hits = 10000

  // The articles are grouped by channel, so "newest first" holds within a channel, not across the
  // whole array. The filter in `articlesOf` keeps that order.
  const community: Cms = {
    channels: [
      { id: 11, indexName: 'shouyehuandeng' },
      { id: 12, indexName: 'sheqvxinwen' },
      { id: 13, indexName: 'tongzhigonggao' },
      { id: 14, indexName: 'zhengcexuanchuan' },
    ],
    articles: [
      ...published(11, '首页幻灯', slides, 7), ...communityNews, ...communityNotices, ...communityPolicies,
    ],
  }
  // Channel ids 1 and 2 also occur among the community's articles, pushed below. They don't clash,
  // because `articlesOf` reads one system only.
  const street: Cms = {
    channels: [{ id: 1, indexName: 'jiedaoxinwen' }, { id: 2, indexName: 'jiedaogonggao' }],
    articles: [...officeNews, ...published(2, '街道公告', streetNotices, 11)],
  }
  // the feedback page asks for these three channels by their ids
  community.articles.push(
    ...published(1, '全部问题', problems, 2),
    ...published(2, '处理中', problems, 2).slice(0, 2),
    ...published(3, '已处理', problems, 2).slice(2),
  )
  // By now the community holds six articles made from `problems`: all three under channel 1, the
  // first two again under 2 and the third under 3, each copy with an id of its own.
  return { community, street }
}
