import { del, get, post, put, type Manner } from './request'
import { path } from './path'
import type { CommunityRecord } from './community'
import type { Id } from './records'

/** The roles that may log in. */
export const roleTags = [
  'PartyMember', 'GridMember', 'AdminMember', 'CommunitySecretary',
  'PartyBranch', 'PartyCommittee', 'GeneralPartyBranch', 'ControlResponsiblePerson',
] as const
export type RoleTag = (typeof roleTags)[number]

export interface UserRecord {
  id: Id
  nickname: string
  account: string
  phone: string
  role: { tag: RoleTag; name: string; _id: string }
}

/** An account that logged in on this phone, ready to be taken up again. */
export interface RememberedAccount {
  shequmessage: CommunityRecord
  user: UserRecord
  token: string
}

/** One of several accounts behind a phone number; its role may be one that can't log in. */
export interface AccountChoice {
  account: string
  nickname: string
  role: { tag: string; name: string }
}

/** With `code` 50001 an account of `list` has yet to be chosen; any other answer means logged in. */
export interface LoginAnswer {
  code?: number
  list?: AccountChoice[]
}

// Session: the token travels in the header of every request

export const getToken = () => get<string>('/public/token')
export const getOnline = (manner?: Manner) => get('/public/onlineState', {}, manner)
export const getCaptch = () => get<string>('/public/captch')
/** A captcha as the source of an image. */
export const imagecaptch = () => get<string>('/public/captch?easy=true')
export const getMsg = (phone: { PhoneNumbers: string }) => post('/public/msgcaptcha', phone, { isQuiet: true })

// Login

/** `cId` is the phone's address for notifications. */
export const getLogin = (login: { phoneNumber: string; msgcaptcha: string; cId?: string }) =>
  post<LoginAnswer | ''>('/public/phonelogin', login, { isQuiet: true })
export const passwordLogin = (login: { account: string; password: string; captcha: string }) =>
  post<LoginAnswer | ''>('/public/login', login, { isQuiet: true })
export const multiAcccount = (choice: { account: string }) => post<LoginAnswer | ''>('/public/login/account', choice)
export const registerUser = (
  person: { phoneNumber: string; captcha: string; msgcaptcha: string; name: string; roleId: string },
) => post('/public/register', person)

// User

export const getUser = (manner?: Manner) => get<UserRecord>('/user', {}, manner)
export const changeUser = (userId: Id, user: { nickname: string; phone: string; roleId: string }) =>
  put(path`/user/info/${userId}`, user)
export const deleteUser = () => del('/user/cancel')
export const LoginOut = () => get('/user/loginOut')
export const getUserContent = (status: object) => post('/user/status', status)
export const getUserId = (id: Id) => get<UserRecord>(path`/user/${id}`)
