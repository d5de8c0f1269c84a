/*
 * Decides which tiles a user gets on the home page, by role and edition. Tiles are constants that
 * several rows share, so a change to one shows in each row that holds it. tilesOf picks the row,
 * while the two menus at the end are the same in all editions. Routes are kept without their
 * leading edition directory, which has to be put in front before a page can be opened.
 */
import type { RoleTag } from '@/api/session'
import type { Query } from '@/platform/pages'
import type { Edition } from '@/units/edition'
import type { PictureName } from './pictures'

export interface Tile {
  text: string
  picture: PictureName
  /** Under the directory of the edition; a tile without one only fills its place. */
  route?: string
  query?: Query
  /** Opens only in test builds. */
  isTrial?: boolean
  /** Shown on the tile while finished opinions wait to be rated. */
  marker?: string
}

/**
 * `more` is spread last, so a key in it wins over the three parameters before it.
 */
const tile = (text: string, picture: PictureName, route?: string, more?: Partial<Tile>): Tile =>
  ({ text, picture, route, ...more })

// what the staff of a community does
const collect = tile('数据核采', 'check/edit', 'collection/index', { isTrial: true })
const emergency = tile('应急管理', 'shouye/dangweishuji/yingji', 'manage/manage')
const grants = tile('授权管理', 'check/authorization', 'author/index')
const grid = tile('我的网格', 'check/grid', 'myGrid/myGrid')
/**
 * Leads to the same page as `grid`, under another text and picture.
 */
const households = tile('人户管理', 'check/households', 'myGrid/myGrid')
/**
 * The route alone isn't enough here: the query has to be passed along when the page is opened.
 */
const keyPersons = tile('重点人员', 'check/focus', 'abnormal/abnormal', { query: { tiaozhuan: 'important' } })
const memberCodes = tile('党员二维码', 'shouye/grid/dangyuanCode', 'erweima/erweima')
const memberLogs = tile('党员日志', 'check/Party', 'caucus/caucus')
/**
 * Looks just like `memberLogs` but opens another page, the one that `visits` opens too. Swapping
 * the two constants would not show on the tile.
 */
const memberVisits = tile('党员日志', 'check/Party', 'adminLogs/index')
/**
 * Has no route, so whoever opens tiles must check for one. It brings the v4 row of AdminMember to
 * eight tiles.
 */
const nothing = tile('暂无内容', 'shouye/admin/more')
const pushes = tile('推送审核', 'shouye/admin/push', 'communitySecretary/audit/index')
const sentMembers = tile('下沉党员', 'check/Party2', 'partylist/partylist')
const snapshots = tile('拍一拍审核', 'check/photograph', 'suishoupai/suishoupai')
const street = tile('街道动态', 'check/News', 'streetsDynamic/streetsDynamic')
/**
 * Differs from `street` in its text only; both open the same page.
 */
const streetNews = tile('街道新闻', 'check/News', 'streetsDynamic/streetsDynamic')
const tasks = tile('任务列表', 'check/Todo', 'adminTask/task')
const toDo = tile('我的待办', 'check/Todo', 'myTodo/myTodo')
const visits = tile('走访日志', 'check/report', 'adminLogs/index')
const volunteers = tile('志愿者任务', 'check/volunteer', 'gridMember/volunteerTask')

// what a party member does
const logs = tile('我的日志', 'check/log', 'logs/index')
const opinions = tile('民意汇总', 'check/Summary', 'national/national')
const points = tile('积分排名', 'check/Integral', 'pointsRanking/index')
const policies = tile('政策解读', 'check/policy', 'policy/policy')
/**
 * The only tile with a marker. The text is fixed here; whether it shows depends on the opinions
 * that wait.
 */
const ratings = tile('评价管理', 'check/appraise', 'partyMember/evaluate', { marker: '评价' })
const report = tile('党员报表', 'check/report', 'baobiao/statement')
const residents = tile('服务居民', 'check/object', 'partyPeople/party')

// what the three party organisations do, each in its own pages
const members = (text: string, route: string) => tile(text, 'shouye/dangweishuji/dangyuanzhijia', route)
const activities = (text: string, route: string) => tile(text, 'shouye/dangweishuji/zhengfufuwudongtai', route)
const work = (text: string, route: string) => tile(text, 'shouye/dangweishuji/gongzuotaishouye', route)

/**
 * `usual` is required, so that a role with an entry has something to fall back on in any edition.
 * A row for an edition replaces the usual one as a whole and is not merged with it: a tile added
 * to `usual` must be added there as well.
 */
type Tiles = { usual: Tile[] } & Partial<Record<Edition, Tile[]>>

/** Who sees which tiles. An edition without a row of its own has the usual ones. */
const tiles: Partial<Record<RoleTag, Tiles>> = {
  PartyMember: {
    usual: [residents, logs, opinions, policies, points, report, streetNews, ratings],
    v4: [residents, logs, opinions, policies, ratings, report, points, streetNews],
  },
  GridMember: {
    usual: [grid, memberCodes, volunteers, snapshots, keyPersons, toDo, memberLogs, streetNews],
    v2: [grid, collect, volunteers, snapshots, keyPersons, toDo, memberLogs, streetNews],
    v4: [grid, toDo, memberLogs, keyPersons, volunteers, memberCodes, snapshots, streetNews],
  },
  CommunitySecretary: {
    usual: [households, tasks, memberVisits, keyPersons, pushes, grants, sentMembers, street],
    v2: [households, tasks, memberVisits, keyPersons, grants, sentMembers, street],
  },
  AdminMember: {
    usual: [households, keyPersons, visits, sentMembers, tasks, street, grants, emergency],
    v2: [households, keyPersons, visits, sentMembers, tasks, street],
    v4: [households, tasks, visits, keyPersons, sentMembers, emergency, street, nothing],
  },
  PartyBranch: {
    usual: [
      members('支部列表', 'partybranch/partylist/index'),
      activities('支部动态', 'partybranch/branchactive/index'),
      work('支部工作', 'partybranch/activation/index'),
      tile('更多服务', 'shouye/dangyuan/more', 'partybranch/more'),
    ],
  },
  PartyCommittee: {
    usual: [
      members('党委列表', 'committee/partylist/index'),
      activities('党委动态', 'committee/dangweidongtai/index'),
      work('党委工作', 'committee/activation/index'),
      streetNews,
    ],
  },
  GeneralPartyBranch: {
    usual: [
      members('党总支列表', 'generalPartyBranch/partylist/index'),
      activities('党总支动态', 'generalPartyBranch/zongzhidongtai/index'),
      work('党总支工作', 'generalPartyBranch/activation/index'),
      streetNews,
    ],
  },
}

/**
 * Falls back twice. GridMember in v1 has no row of its own and gets `usual`;
 * ControlResponsiblePerson has no entry at all and gets an empty list. The array returned is the
 * one in the table, so sorting or changing it in place would alter it for later callers.
 */
export const tilesOf = (role: RoleTag, edition: Edition) => tiles[role]?.[edition] ?? tiles[role]?.usual ?? []

// behind "更多服务"
export const branchMenu = [tile('支部报表', 'check/report', 'baobiao/baobaioBranch'), emergency, streetNews]
/**
 * Takes no account of the edition: it offers `emergency` even in v2, where the AdminMember row
 * lacks it.
 */
export const adminMenu = [keyPersons, sentMembers, emergency]
