/*
 * Builds the table of all screens when the module is loaded and answers look-ups by path. Each
 * entry goes through `family`, which turns one description into a route of its own plus a copy for
 * each chosen edition. The resulting lists are flattened into `routes` and indexed in `byPath`,
 * which `findRoute` reads. Page components aren't loaded on the way: a route carries only a
 * function that imports its page, and whoever opens the screen has to call it. Nothing here alters
 * the table afterwards.
 */
import type { Component } from 'vue'
import { allEditions, type Edition } from './units/edition'

/** Loads a page's code, which arrives only when the page is opened. */
export type PageLoader = () => Promise<{ default: Component }>

/**
 * `family` fills in `pullDown` and `bar` for every route, so readers need no defaults of their
 * own. `tab`, `edition` and `page` are also written to each object, but as undefined where they
 * don't apply. Test their value, therefore, and not whether the key exists: `'page' in route` is
 * true even for /component/process, which has no page to load.
 */
export interface Route {
  /**
   * The full path with its leading slash, and the key under which the route is found. It is
   * compared as a whole, so a query or a trailing slash must be taken off before the look-up:
   * /pages/work/index is found, /pages/work/index?id=1 is not.
   */
  path: string
  /**
   * May be empty, as for /pages/login/yinsi, or a single space, as for the second tab. Code that
   * shows it must cope with both, and a check for an empty text doesn't catch the space.
   */
  title: string
  /** The page can be pulled down to refresh. */
  pullDown: boolean
  /** The system's bar, a white one, or one that the page draws itself. */
  bar: 'system' | 'white' | 'own'
  /** Position in the tab bar. */
  tab?: number
  /** Missing on pages that exist once for all editions. */
  edition?: Edition
  /** Missing where a route is only a name: nothing says what it would show, and no screen opens it. */
  page?: PageLoader
}

/**
 * What an entry may say beyond path and title. Everything is optional, and `family` supplies the
 * defaults. `editions: []` leaves just the route itself, without copies, while leaving `editions`
 * out makes five routes of one entry. `edition` concerns only the route under the entry's own
 * path, since each copy is marked with the edition it was made for: /pages/partyMember/home shows
 * v4, yet /v1/partyMember/home still belongs to v1.
 */
interface Options {
  /** The editions that have a copy of their own; all four unless said. */
  editions?: readonly Edition[]
  /** The edition that the route without one shows, if not the current community's. */
  edition?: Edition
  /**
   * Titles for single editions; one that isn't named here takes the common title. The entry's own
   * route never looks here. For /pages/index/myTodo/content only v4 is named, so
   * /v4/myTodo/content is called 我的申请, while the route itself and its copies for v1 to v3 are
   * called 待办事项. An empty text would count as a title and would not fall back to the common one.
   */
  titles?: Partial<Record<Edition, string>>
  /**
   * False unless said, and the same for the whole family: an edition can't differ from the others
   * in this. A screen that needs it in one edition only has to get an entry of its own for that
   * edition.
   */
  pullDown?: boolean
  /**
   * Takes its type from `Route`, so a new kind of bar has to be added in one place only. It is
   * 'system' unless said, and copies would inherit it. Each entry that sets it at present also has
   * `editions: []`, so the edition copies in the table all have the system's bar.
   */
  bar?: Route['bar']
  /**
   * Has no default, so that a route outside the tab bar keeps undefined. Zero is a real position,
   * the one of /pages/index/homeLayout, so compare with undefined and don't test for truth. Copies
   * would inherit the number, and several routes would then claim the same tab; the three tab
   * entries therefore have `editions: []`.
   */
  tab?: number
}

/**
 * One screen under its route, and under the same route in each edition: /pages/index/myGrid/myGrid is also
 * /v1/myGrid/myGrid to /v4/myGrid/myGrid. The editions share one component, which asks `usePage()` where it is.
 */
function family(path: string, title: string, options: Options = {}, page?: PageLoader): Route[] {
  // These defaults step in only for undefined, so an empty list of editions stays empty and an
  // empty title in `titles` stays empty too. `edition` isn't unpacked with the others because it
  // needs a fallback that depends on the path, worked out in the next statement. An entry may
  // leave out the options altogether, as /pages/people/addmember does; it then gets all editions,
  // the system's bar and no pulling down.
  const { editions = allEditions, titles = {}, pullDown = false, bar = 'system', tab } = options
  // An edition named in the options wins over one read from the path. Three cases:
  // /pages/partyMember/home says v4 and gets it; /v2/collection/index says nothing, but its path
  // gives v2; /pages/work/index has neither and stays undefined, which leaves the choice to the
  // current community. This object is also the pattern for the copies below, so a field added here
  // reaches every edition.
  const own: Route = { path, title, pullDown, bar, tab, page, edition: options.edition ?? editionIn(path) }
  // The pattern is tied to the start of the path, so only a leading /pages/ and an index/ right
  // behind it are cut off. /pages/index/myGrid/myGrid becomes myGrid/myGrid, whereas
  // /pages/work/index becomes work/index and keeps its last part. Two rules follow. A path that
  // doesn't begin with /pages/ comes through whole, with its slash, and so needs `editions: []`.
  // And two entries that differ only in that index/ would give their copies the same paths.
  const tail = path.replace(/^\/pages\/(index\/)?/, '')
  // The entry's own route comes first, then one copy for each edition in the order of the list.
  // The spread has to stand before the three fields that differ, or it would put the common path,
  // title and edition back. The copies are shallow and share a single `page` function, so all
  // editions of a screen load the same component. With the default editions,
  // /pages/index/myGrid/myGrid gives five routes.
  return [own, ...editions.map(edition =>
    ({ ...own, path: `/${edition}/${tail}`, title: titles[edition] ?? title, edition }))]
}

/**
 * Reads the edition from the first part of a path, or gives undefined if that part names none. The
 * slashes on both sides make it match a whole part: /v2/collection/index gives v2, but a path
 * starting with /v20/ would not. This constant must stay above `routes`. The table calls `family`
 * while the module is still loading, and `family`, being a function declaration, can be used from
 * anywhere, but a constant that hasn't been reached yet throws when it is read.
 */
const editionIn = (path: string) => allEditions.find(edition => path.startsWith(`/${edition}/`))

/**
 * To add a screen, add one `family` call; the closing `flat()` joins the lists that the calls
 * return. Keep each import inside its arrow function and its path a literal text: the function
 * puts off loading until the page is wanted, and the literal lets the bundler split the page into
 * a file of its own. Several entries may import the same component, as the three role homes do
 * with HomePage.vue. The order of entries matters only where two of them produce the same path.
 */
const routes: Route[] = [
  // login and accounts
  family('/pages/login/temporary', '登录', { bar: 'own', editions: [] }, () => import('./pages/login/EntryPage.vue')),
  family('/pages/login/city', '登录', { bar: 'own', editions: [] }, () => import('./pages/login/CityPage.vue')),
  family('/pages/login/index', '登录', { bar: 'own', editions: [] }, () => import('./pages/login/LoginPage.vue')),
  family('/pages/login/yinsi', '', { editions: [] }, () => import('./pages/login/AgreementPage.vue')),
  family('/pages/login/zhuce', '注册', { bar: 'own', editions: [] }, () => import('./pages/login/RegistrationPage.vue')),
  family('/pages/login/multiAccountLogin', '登录', { editions: [] }, () => import('./pages/login/MultiAccountPage.vue')),
  family('/component/process', '', { editions: [] }),
  family('/pages/login/logoff', '注销账号', { editions: [] }, () => import('./pages/login/CancellationPage.vue')),
  family('/pages/login/index2', '', { editions: [] }, () => import('./pages/unlinked/WebPage.vue')),
  family('/pages/work/changeUser', '个人信息', {}, () => import('./pages/account/PersonalInformationPage.vue')),
  family('/pages/work/switchUser', '切换账号', {}, () => import('./pages/account/SwitchAccountPage.vue')),

  // tabs and role homes
  family('/pages/index/homeLayout', '首页', { pullDown: true, tab: 0, editions: [] }, () => import('./pages/home/HomeTab.vue')),
  family('/pages/index/twoLayout', ' ', { pullDown: true, tab: 1, editions: [] }, () => import('./pages/home/SecondTab.vue')),
  family('/pages/index/workbench', '个人中心', { pullDown: true, tab: 2, editions: [] }, () => import('./pages/centre/PersonalCentre.vue')),
  family('/pages/index/admin/more', '更多服务', { editions: [] }, () => import('./pages/home/MoreMenu.vue')),
  family('/pages/partybranch/more', '更多服务', {}, () => import('./pages/home/MoreMenu.vue')),
  family('/pages/partyMember/home', '', { edition: 'v4' }, () => import('./pages/home/HomePage.vue')),
  family('/pages/index/gridMember/gridMember', '', {}, () => import('./pages/home/HomePage.vue')),
  family('/pages/communitySecretary/home', '', {}, () => import('./pages/home/HomePage.vue')),

  // personal centre
  family('/pages/work/index', '个人中心', { pullDown: true }, () => import('./pages/centre/PersonalCentre.vue')),
  family('/pages/work/exportcontent', '导出内容', {}, () => import('./pages/centre/RequestPage.vue')),

  // household registration and person labels
  family('/pages/people/people', '社区家庭户主资料填写', {}, () => import('./pages/households/RegistrationPage.vue')),
  family('/pages/people/addmember', '社区家庭成员资料填写'),
  family('/pages/people/addlabel', '添加人员标签', {}, () => import('./pages/labels/LabelChooserPage.vue')),
  family('/pages/people/relation', '选择与户主的关系', {}, () => import('./pages/households/RelationPage.vue')),
  family('/pages/people/labeldetails', '标签详情', {}, () => import('./pages/labels/LabelFormPage.vue')),
  family('/pages/people/updateMeta', '标签详情', {}, () => import('./pages/labels/LabelFormPage.vue')),

  // households of a grid
  family('/pages/index/information/information', '服务居民', { pullDown: true, editions: [] }),
  family('/pages/index/information/detail', '详细信息', { editions: [] }),
  family('/pages/index/information/addMember', '添加人员信息', { editions: [] }),
  family('/pages/index/myGrid/myGrid', '我的网格', { pullDown: true }, () => import('./pages/households/HouseholdListPage.vue')),
  family('/pages/index/myGrid/detail', '详细信息', {}, () => import('./pages/households/HouseholdPage.vue')),
  family('/pages/index/myGrid/addMember', '添加人员信息', {}, () => import('./pages/households/MemberFormPage.vue')),
  family('/pages/index/partyPeople/party', '我的管理', { pullDown: true }, () => import('./pages/households/PartyHouseholdsPage.vue')),
  family('/pages/index/partyPeople/detail', '详细信息', { editions: [] }),
  family('/pages/index/partyPeople/addMember', '修改人员信息', { editions: [] }),

  // task administration
  family('/pages/index/adminTask/task', '任务列表', { pullDown: true }, () => import('./pages/tasks/TaskListPage.vue')),
  family('/pages/index/adminTask/content', '任务详情', {}, () => import('./pages/tasks/TaskDetailPage.vue')),
  family('/pages/communitySecretary/audit/index', '推送审核', { pullDown: true }, () => import('./pages/tasks/review/ReviewPage.vue')),
  family('/pages/addTask/addTask', '添加志愿者任务', {}, () => import('./pages/tasks/publish/TaskFormPage.vue')),
  family('/pages/addTask/preview', '预览', {}, () => import('./pages/tasks/publish/PreviewPage.vue')),
  family('/pages/index/adminTask/pingjiaVolunteerTask/pingjiaVolunteerTask', '任务评价', {}, () => import('./pages/tasks/rate/RatingSummaryPage.vue')),
  family('/pages/index/adminTask/pingjiaVolunteerTask/pingjiaPeople', '任务评价', {}, () => import('./pages/tasks/rate/RatingPeoplePage.vue')),
  family('/pages/index/adminTask/pingjiaVolunteerTask/pingfen', '任务评价', {}, () => import('./pages/tasks/rate/ScoresPage.vue')),
  family('/pages/index/adminTask/completeTask/completeTask', '任务办结', {}, () => import('./pages/tasks/close/CloseOutPage.vue')),
  family('/pages/index/adminTask/completeTask/completePerson', '任务办结', {}, () => import('./pages/tasks/close/CompletersPage.vue')),
  family('/pages/index/adminTask/completeTask/details', '详情', {}, () => import('./pages/tasks/close/HandInPage.vue')),

  // member tasks and to-dos
  family('/pages/index/myTodo/myTodo', '我的待办', { pullDown: true }, () => import('./pages/todo/ToDoListPage.vue')),
  family('/pages/index/myTodo/content', '待办事项', { titles: { v4: '我的申请' } }, () => import('./pages/todo/ProcessingPage.vue')),
  family('/pages/index/myOffer/content', '修改申请', { editions: [] }, () => import('./pages/unlinked/ApplicationPage.vue')),
  family('/pages/index/myOffer/addcontent', '添加申请', { editions: [] }, () => import('./pages/unlinked/ApplicationPage.vue')),
  family('/pages/index/taskRenlin/content', '服务详情', {}, () => import('./pages/claims/ClaimDetailPage.vue')),
  family('/pages/daiban/partytodo', '我的待办', {}, () => import('./pages/todo/SummaryPage.vue')),
  family('/pages/daiban/gridtodo', '我的待办', {}, () => import('./pages/todo/SummaryPage.vue')),
  family('/pages/daiban/partybranchtodo', '我的待办', {}, () => import('./pages/todo/SummaryPage.vue')),
  family('/pages/index/gridMember/volunteerTask', '志愿者任务', {}, () => import('./pages/todo/VolunteerTasksPage.vue')),

  // visit logs
  family('/pages/logs/write', '写日志', { editions: [] }, () => import('./pages/unlinked/LogKindsPage.vue')),
  family('/pages/logs/statement', '报表', { editions: [] }, () => import('./pages/unlinked/StatementPage.vue')),
  family('/pages/logs/index', '我的日志', { pullDown: true }, () => import('./pages/logs/own/OwnLogsPage.vue')),
  family('/pages/logs/record', '走访记录', {}, () => import('./pages/logs/HouseholdLogPage.vue')),
  family('/pages/logs/shequrecord', '走访记录', {}, () => import('./pages/logs/forms/ActivityForm.vue')),
  family('/pages/index/caucus/caucus', '党员日志', { pullDown: true }, () => import('./pages/logs/review/AuthorsPage.vue')),
  family('/pages/index/caucus/content', '党员日志', {}, () => import('./pages/logs/review/MonthPage.vue')),
  family('/pages/message/record', '走访记录', {}, () => import('./pages/logs/KeyPersonLogPage.vue')),
  family('/pages/index/adminLogs/index', '走访日志', { pullDown: true }, () => import('./pages/logs/review/AuthorsPage.vue')),
  family('/pages/index/adminLogs/record', '走访日志', {}, () => import('./pages/logs/review/MonthPage.vue')),

  // resident logs and public demands
  family('/pages/index/myGrid/GridMemberShow/addLog', '添加日志', { editions: ['v1', 'v3', 'v4'] }, () => import('./pages/logs/forms/ResidentForm.vue')),
  family('/v2/myGrid/GridMemberShow/addLog', '添加日志', { editions: [] }, () => import('./pages/opinions/ResidentDemandPage.vue')),
  family('/pages/index/myGrid/GridMemberShow/addLog2', '添加日志', { editions: ['v2'] }, () => import('./pages/logs/forms/ResidentForm.vue')),
  family('/pages/index/myGrid/GridMemberShow/checkLog', '查看日志', { pullDown: true }, () => import('./pages/logs/residents/ResidentLogsPage.vue')),
  family('/pages/index/myGrid/GridMemberShow/logDetails', '日志详情', {}, () => import('./pages/logs/residents/ResidentLogPage.vue')),
  family('/pages/index/myGrid/GridMemberShow/addPublickDemand', '公共需求', {}, () => import('./pages/opinions/PublicDemandPage.vue')),

  // opinions, snapshots, published articles
  family('/pages/content/shequcontent/index', '社区动态', {}, () => import('./pages/articles/ReaderPage.vue')),
  family('/pages/index/policy/policy', '政策解读', { pullDown: true }, () => import('./pages/articles/PoliciesPage.vue')),
  family('/pages/index/national/national', '民意汇总', { pullDown: true }, () => import('./pages/opinions/OpinionListPage.vue')),
  family('/pages/index/national/content', '民意汇总', {}, () => import('./pages/opinions/OpinionPage.vue')),
  family('/pages/index/national/content2', '民意汇总', { editions: ['v2'] }, () => import('./pages/opinions/OpinionPage.vue')),
  family('/pages/index/national/addcontent', '添加社区建议', { editions: [] }),
  family('/pages/suishoupai/suishoupai', '待核实拍一拍', { pullDown: true }, () => import('./pages/snapshots/SnapshotListPage.vue')),
  family('/pages/suishoupai/content', '待核实拍一拍', {}, () => import('./pages/snapshots/SnapshotPage.vue')),
  family('/pages/streetsDynamic/streetsDynamic', '街道动态', { pullDown: true }, () => import('./pages/articles/StreetPage.vue')),

  // abnormal and key persons, emergency objects
  family('/pages/abnormal/abnormal', '异常用户', {}, () => import('./pages/keyPersons/PersonListPage.vue')),
  family('/pages/abnormal/detail', '人员信息详情', {}, () => import('./pages/keyPersons/AbnormalHouseholdPage.vue')),
  family('/pages/abnormal/addMember', '修改人员信息', {}, () => import('./pages/keyPersons/CorrectionPage.vue')),
  family('/pages/manage/manage', '应急管理对象', { pullDown: true }, () => import('./pages/emergency/EmergencyListPage.vue')),
  family('/pages/manage/temperature', '体温检测', {}, () => import('./pages/emergency/ControlRecordPage.vue')),
  family('/pages/manage/caseRecord', '情况说明', {}, () => import('./pages/emergency/ControlRecordPage.vue')),

  // party organisations: members and points
  family('/pages/partylist/partylist', '下沉党员列表', { pullDown: true }, () => import('./pages/members/SentMembersPage.vue')),
  family('/pages/partybranch/partyscore/index', '党员积分情况', {}, () => import('./pages/members/PointsPage.vue')),
  family('/pages/partybranch/partylist/index', '支部列表', {}, () => import('./pages/members/units/UnitsPage.vue')),
  family('/pages/partybranch/branchactive/index', '支部动态', { pullDown: true }, () => import('./pages/members/dynamics/DynamicsPage.vue')),
  family('/pages/partybranch/partylist/partymessage', '党员信息', {}, () => import('./pages/members/member/MemberPage.vue')),
  family('/pages/committee/partylist/index', '党委列表', {}, () => import('./pages/members/units/UnitsPage.vue')),
  family('/pages/committee/dangweidongtai/index', '党委动态', { pullDown: true }, () => import('./pages/members/dynamics/DynamicsPage.vue')),
  family('/pages/committee/partylist/partymessage', '党员信息', {}, () => import('./pages/members/member/MemberPage.vue')),
  family('/pages/partylist/partydetail', '党员详情', {}, () => import('./pages/members/member/MemberDetailPage.vue')),
  family('/pages/generalPartyBranch/partylist/index', '党总支列表', {}, () => import('./pages/members/units/UnitsPage.vue')),
  family('/pages/generalPartyBranch/zongzhidongtai/index', '党总支动态', { pullDown: true }, () => import('./pages/members/dynamics/DynamicsPage.vue')),
  family('/pages/generalPartyBranch/partylist/partymessage', '党员信息', {}, () => import('./pages/members/member/MemberPage.vue')),

  // party organisations: one member's opinions
  family('/pages/partybranch/work/index', '工作详情', { editions: [] }, () => import('./pages/unlinked/WorkTabsPage.vue')),
  family('/pages/partybranch/work/minyi/index', '民意征集', {}, () => import('./pages/members/work/OpinionsPage.vue')),
  family('/pages/partybranch/work/minyi/content', '民意详情', {}, () => import('./pages/members/work/OpinionPage.vue')),
  family('/pages/committee/work/index', '工作详情', { editions: [] }, () => import('./pages/unlinked/WorkTabsPage.vue')),
  family('/pages/committee/work/minyi/index', '民意征集', {}, () => import('./pages/members/work/OpinionsPage.vue')),
  family('/pages/committee/work/minyi/content', '民意详情', {}, () => import('./pages/members/work/OpinionPage.vue')),
  family('/pages/generalPartyBranch/work/index', '工作详情', { editions: [] }, () => import('./pages/unlinked/WorkTabsPage.vue')),
  family('/pages/generalPartyBranch/work/minyi/index', '民意征集', {}, () => import('./pages/members/work/OpinionsPage.vue')),
  family('/pages/generalPartyBranch/work/minyi/content', '民意详情', {}, () => import('./pages/members/work/OpinionPage.vue')),

  // party organisations: one member's logs and tasks
  family('/pages/partybranch/work/rizhi/index', '工作日志', {}, () => import('./pages/members/work/LogsPage.vue')),
  family('/pages/partybranch/work/renwu/index', '服务认领', {}, () => import('./pages/members/work/TasksPage.vue')),
  family('/pages/partybranch/work/rizhi/content', '日志详情', {}, () => import('./pages/members/work/LogPage.vue')),
  family('/pages/partybranch/work/renwu/content', '服务详情', {}, () => import('./pages/members/work/TaskPage.vue')),
  family('/pages/committee/work/rizhi/index', '工作日志', {}, () => import('./pages/members/work/LogsPage.vue')),
  family('/pages/committee/work/renwu/index', '服务认领', {}, () => import('./pages/members/work/TasksPage.vue')),
  family('/pages/committee/work/rizhi/content', '日志详情', {}, () => import('./pages/members/work/LogPage.vue')),
  family('/pages/committee/work/renwu/content', '服务详情', {}, () => import('./pages/members/work/TaskPage.vue')),
  family('/pages/generalPartyBranch/work/rizhi/index', '工作日志', {}, () => import('./pages/members/work/LogsPage.vue')),
  family('/pages/generalPartyBranch/work/renwu/index', '服务认领', {}, () => import('./pages/members/work/TasksPage.vue')),
  family('/pages/generalPartyBranch/work/rizhi/content', '日志详情', {}, () => import('./pages/members/work/LogPage.vue')),
  family('/pages/generalPartyBranch/work/renwu/content', '服务详情', {}, () => import('./pages/members/work/TaskPage.vue')),

  // party organisations: call-for tasks and meetings
  family('/pages/partybranch/activation/index', '支部工作', { pullDown: true }, () => import('./pages/meetings/WorkListPage.vue')),
  family('/pages/partybranch/activation/content', '支部工作', {}, () => import('./pages/meetings/CallForPage.vue')),
  family('/pages/partybranch/activation/discussion', '支部工作', {}, () => import('./pages/meetings/MeetingPage.vue')),
  family('/pages/partybranch/activation/checkperson', '选择人员', {}, () => import('./pages/meetings/pickers/InviteesPage.vue')),
  family('/pages/partybranch/activation/checkconfirm', '确认参会人员', {}, () => import('./pages/meetings/pickers/AttendeesPage.vue')),
  family('/pages/partybranch/activation/checkexecute', '确认执行人员', {}, () => import('./pages/meetings/pickers/ExecutorsPage.vue')),
  family('/pages/committee/activation/index', '党委工作', { pullDown: true }, () => import('./pages/meetings/WorkListPage.vue')),
  family('/pages/committee/activation/content', '党委工作', {}, () => import('./pages/meetings/CallForPage.vue')),
  family('/pages/generalPartyBranch/activation/index', '党总支工作', { pullDown: true }, () => import('./pages/meetings/WorkListPage.vue')),
  family('/pages/generalPartyBranch/activation/content', '党总支工作', {}, () => import('./pages/meetings/CallForPage.vue')),

  // daily screening and performance
  family('/pages/work/performance/logReport', '日志填报', {}, () => import('./pages/performance/FillInPage.vue')),
  family('/pages/work/performance/logView', '查看日志', { pullDown: true }, () => import('./pages/performance/WorkLogListPage.vue')),
  family('/pages/work/performance/logViewDetails', '日志详情', {}, () => import('./pages/performance/WorkLogPage.vue')),
  family('/pages/work/performance/alternate', '工作互评', {}, () => import('./pages/performance/ScoringPage.vue')),
  family('/pages/partyMember/evaluate', '评价管理', {}, () => import('./pages/evaluation/EvaluationPage.vue')),
  family('/pages/partyMember/dailyScreen', '每日排查', {}, () => import('./pages/screening/DailyScreeningPage.vue')),
  family('/pages/partybranch/pooledAnalysis', '每日排查汇总', { pullDown: true }, () => import('./pages/screening/SummaryPage.vue')),

  // reports and ranking
  family('/pages/baobiao/statement', '党员报表', {}, () => import('./pages/reports/MemberReportsPage.vue')),
  family('/pages/baobiao/baobaioBranch', '支部报表', {}, () => import('./pages/reports/BranchReportsPage.vue')),
  family('/pages/baobiao/committeeReport', '党委月报表', {}, () => import('./pages/reports/CommitteeReportPage.vue')),
  family('/pages/pointsRanking/index', '积分排名', { pullDown: true }, () => import('./pages/statistics/PointsRankingPage.vue')),

  // registers, QR codes, authorisation
  family('/pages/work/gridMemberShow/storeList', '门店列表', { pullDown: true }, () => import('./pages/registers/StoreListPage.vue')),
  family('/pages/work/gridMemberShow/storeListDetails', '门店详情', {}, () => import('./pages/registers/StorePage.vue')),
  family('/pages/work/gridMemberShow/removeList', '移除人员列表', { pullDown: true }, () => import('./pages/registers/RemovedListPage.vue')),
  family('/pages/work/gridMemberShow/removeListDetails', '移除人员详情', {}, () => import('./pages/registers/RemovedPersonPage.vue')),
  family('/pages/work/gridMemberShow/notregisteredList', '居民身份认证', { pullDown: true }, () => import('./pages/registers/RegistrationListPage.vue')),
  family('/pages/erweima/erweima', '二维码信息列表', { pullDown: true }, () => import('./pages/qrcodes/QrCodeListPage.vue')),
  family('/pages/erweima/detail', '二维码信息详情', {}, () => import('./pages/qrcodes/QrCodePage.vue')),
  family('/pages/erweima/adderweima', '添加二维码信息', {}, () => import('./pages/qrcodes/QrCodeFormPage.vue')),
  family('/pages/author/index', '网格员授权管理', {}, () => import('./pages/access/AccessPage.vue')),

  // data collection
  family('/v2/collection/index', '我的任务', { bar: 'white', editions: [] }, () => import('./pages/collection/HubPage.vue')),
  family('/v2/collection/verify/index', '核采任务', { bar: 'white', pullDown: true, editions: [] }, () => import('./pages/collection/verify/BuildingListPage.vue')),
  family('/v2/collection/verify/building', '楼栋地址核采', { bar: 'white', editions: [] }, () => import('./pages/collection/verify/BuildingPage.vue')),
  family('/v2/collection/verify/household', '三实核采', { bar: 'white', pullDown: true, editions: [] }, () => import('./pages/collection/verify/HouseGridPage.vue')),
  family('/v2/collection/verify/Threerealities', '三实核采', { bar: 'white', editions: [] }, () => import('./pages/collection/verify/HousePage.vue')),
  family('/v2/collection/verify/addHousehold', '新增户室', { bar: 'white', editions: [] }, () => import('./pages/collection/verify/NewHousePage.vue')),
  family('/v2/collection/verify/verify', '', { bar: 'white', pullDown: true, editions: [] }, () => import('./pages/collection/verify/StepsPage.vue')),
  family('/v2/collection/verify/addHouseholder', '新增住户', { bar: 'white', editions: [] }, () => import('./pages/collection/verify/PersonPage.vue')),
  family('/v2/collection/verify/addUnit', '单位核采', { bar: 'white', editions: [] }, () => import('./pages/collection/verify/UnitPage.vue')),
  family('/v2/collection/relief/index', '救济任务', { bar: 'white', pullDown: true, editions: [] }, () => import('./pages/collection/relief/ReliefListPage.vue')),
  family('/v2/collection/relief/detail1', '救济详情', { bar: 'white', editions: [] }, () => import('./pages/collection/relief/BuildingReliefPage.vue')),
  family('/v2/collection/relief/detail2', '救济详情', { bar: 'white', editions: [] }, () => import('./pages/collection/relief/HouseReliefPage.vue')),
  family('/v2/collection/relief/detail3', '救济详情', { bar: 'white', editions: [] }, () => import('./pages/collection/relief/UnitReliefPage.vue')),
  family('/v2/collection/relief/detail4', '开始救济', { bar: 'white', editions: [] }, () => import('./pages/collection/relief/PersonReliefPage.vue')),
  family('/v2/collection/relief/relief', '', { bar: 'own', editions: [] }),
  family('/v2/collection/feedback/index', '问题反馈', { bar: 'white', pullDown: true, editions: [] }, () => import('./pages/collection/FeedbackPage.vue')),
  family('/v2/collection/relief/map', '救济详情', { bar: 'white', editions: [] }, () => import('./pages/collection/map/PlacePickerPage.vue')),
].flat()

/**
 * If two routes have the same path, the later one silently replaces the earlier, because a Map
 * keeps the last value set for a key. That is why the entry for
 * /pages/index/myGrid/GridMemberShow/addLog leaves v2 out of its editions:
 * /v2/myGrid/GridMemberShow/addLog has its own entry with another page. With v2 in both, the order
 * of the lines alone would decide which page opens. Check the paths made for the editions as well
 * when adding an entry, since nothing here reports a clash.
 */
const byPath = new Map(routes.map(route => [route.path, route]))

/**
 * Gives undefined for an unknown path. Upper and lower case count, as in
 * /v2/collection/verify/Threerealities. A route that is found may still have no `page`, for
 * example /pages/people/addmember, so a caller that wants to open a screen has to check for both.
 * The result is the table's own object and not a copy: changing it would change the route for
 * everybody who looks it up later.
 */
export const findRoute = (path: string) => byPath.get(path)
