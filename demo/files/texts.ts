/** A page of text; the body is HTML. */
export interface Text {
  title: string
  body: string
}

/**
 * The section numbers are typed into the headings by hand, so taking a section out means
 * renumbering those after it.
 */
export const agreement: Text = {
  title: '用户协议',
  body: `
<p>欢迎使用 Civora 社区工作移动端。本应用供社区工作人员开展走访、服务和管理工作使用，登录即表示您同意以下内容。</p>
<h2>一、账号</h2>
<p>账号由所在社区审核后开通，仅限本人使用。请妥善保管密码和短信验证码，离岗时应及时退出登录或注销账号。</p>
<h2>二、使用规范</h2>
<p>填报的走访日志、民意和任务结果应当真实、准确。不得将工作中获得的居民信息用于工作以外的用途。</p>
<h2>三、服务变更</h2>
<p>社区可根据工作需要调整功能和权限，重要变更会在应用内通知。</p>`,
}

/**
 * Names the data that are kept and the phone permissions that are used, so a change to either in
 * the app makes this text untrue.
 */
export const privacy: Text = {
  title: '隐私政策',
  body: `
<p>我们重视您和居民的个人信息。本政策说明应用收集哪些信息以及如何使用。</p>
<h2>一、收集的信息</h2>
<p>为完成登录，我们使用您的手机号和姓名；为记录工作，我们保存您填写的日志、上传的照片和处理的任务。</p>
<h2>二、手机权限</h2>
<p>相机和相册仅在您拍照或选择图片时使用，电话权限仅在您点击拨号时使用。拒绝授权不影响其他功能。</p>
<h2>三、保存与保护</h2>
<p>信息保存在社区的服务器上，仅授权人员可以查看。注销账号后，我们会删除您的账号信息。</p>`,
}

/**
 * The last parts of these links are keys of `office` below: whoever renames a key must change the
 * link too. Both pages lead back here through `/jiedao`.
 */
const home: Text = {
  title: 'Dunmere街道办事处',
  body: `
<p>街道工作人员移动办公入口。</p>
<a href="/jiedao/notices">通知公告</a>
<a href="/jiedao/contacts">科室电话</a>`,
}

/** The street office's web application, by the last part of the address. */
export const office: Record<string, Text> = {
  '': home,
  notices: {
    title: '通知公告',
    body: `
<h2>关于做好汛期值班工作的通知</h2>
<p>各社区、各科室：汛期内实行二十四小时值班，重要情况请在十分钟内上报街道值班室。</p>
<h2>第三季度社区工作例会安排</h2>
<p>例会定于每月第一个周三上午九时在三楼会议室召开，请提前准备本月重点工作。</p>
<a href="/jiedao">返回首页</a>`,
  },
  contacts: {
    title: '科室电话',
    body: `
<p>党政办公室：0555-0110</p>
<p>社会事务科：0555-0111</p>
<p>综合治理科：0555-0112</p>
<p>便民服务中心：0555-0113</p>
<a href="/jiedao">返回首页</a>`,
  },
}
