import type { RoleTag } from '../../src/api/session'
import type { DemoUser } from '../world'

const roles: DemoUser['role'][] = [
  { tag: 'GridMember', name: '网格员', _id: 'role-grid' },
  { tag: 'PartyMember', name: '党员', _id: 'role-party' },
  { tag: 'CommunitySecretary', name: '社区书记', _id: 'role-secretary' },
  { tag: 'AdminMember', name: '社区管理员', _id: 'role-admin' },
  { tag: 'PartyBranch', name: '党支部', _id: 'role-branch' },
  { tag: 'PartyCommittee', name: '党委', _id: 'role-committee' },
  { tag: 'GeneralPartyBranch', name: '党总支', _id: 'role-general' },
  { tag: 'ControlResponsiblePerson', name: '管控责任人', _id: 'role-control' },
]

/** Where the users of edition 1 to 4 work. */
const districts = ['amberton-east', 'birchley', 'cobbwell-north', 'cobbwell-port']

const names = [
  ['孙丽', '陈志远', '周慧敏', '吴建平', '东城第一支部', '梧桐社区党委', '东城党总支', '何勇'],
  ['林晓燕', '赵国强', '郑文静', '钱伟', '晴川第一支部', '晴川社区党委', '晴川党总支', '许峰'],
  ['唐雪梅', '高明', '罗建军', '宋佳', '云溪第一支部', '云溪社区党委', '云溪党总支', '邓军'],
  ['曹丽娟', '彭伟民', '曾海燕', '萧俊', '新港第一支部', '新港社区党委', '新港党总支', '田勇'],
]

export const password = 'Civora2026'

/** The phone number ends in the edition (1 to 4), 0, and the role's position in the list above. */
const phoneAt = (edition: number, position: number) => `1380000${String(edition * 100 + position).padStart(4, '0')}`

/** The phone number of the user with this role, in the community of edition 1 to 4. */
export const phoneOf = (role: RoleTag, edition = 2) => phoneAt(edition, roles.findIndex(({ tag }) => tag === role) + 1)

export function seedUsers(): DemoUser[] {
  let id = 100
  const user = (phone: string, nickname: string, role: DemoUser['role'], district: string, account = phone): DemoUser =>
    ({ id: ++id, nickname, account, phone, role, password, district })

  return [
    ...districts.flatMap((district, e) => roles.map((role, r) => user(phoneAt(e + 1, r + 1), names[e]![r]!, role, district))),
    // a role that may not log in
    user(phoneAt(2, 9), '冯涛', { tag: 'InfoMember', name: '信息员', _id: 'role-info' }, 'birchley'),
    // three accounts behind one number, one of them a resident's
    user(phoneAt(2, 10), '蒋敏', roles[0]!, 'birchley', `${phoneAt(2, 10)}-w`),
    user(phoneAt(2, 10), '蒋敏', roles[1]!, 'birchley', `${phoneAt(2, 10)}-d`),
    user(phoneAt(2, 10), '蒋敏', { tag: 'INHABITANT', name: '居民', _id: 'role-resident' }, 'birchley', `${phoneAt(2, 10)}-j`),
  ]
}
