/*
 * Records and lists three kinds of visits, each kept in its own list under the place: party
 * members' visits to households, grid members' visits to key persons, and notes on single
 * residents. A form is checked by its schema first; the handler then checks that the household or
 * person is within the caller's reach and puts the new log at the front. Two lists share visitsIn
 * for their time filters. A resident's note may also be passed on as an opinion through
 * fileOpinion.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import type { GridMemberLog } from '../../../src/api/logs'
import type { Id } from '../../../src/api/records'
import { householdWith, residentOf } from '../../records/people'
import { isOrganisation, memberOf } from '../../records/units'
import { cycleOf, isIn, keyLabels } from '../../records/work'
import { refuse, type Caller, type Env } from '../../server/frame'
import { newId } from '../../server/ids'
import { body, code, fewPhotos, filled, flag, query, text, whole } from '../../server/input'
import { pageOf } from '../../server/paging'
import { allow } from '../../server/roles'
import { daysAgo } from '../../server/time'
import type { Place } from '../../world'
import { headOf } from '../households/households'
import { fileOpinion } from '../opinions/opinions'

export interface Logs {
  /** What grid members have noted of single residents, the demands that they took down included. */
  residentLogs: ResidentLog[]
}

/**
 * Here userId is the grid member who wrote the note, and residentsId is the id of the household.
 */
export type ResidentLog = GridMemberLog & { userId: Id; residentsId: number }

/** The visits of the days, the month or the cycle that a query names, the newest first. The end day is not included. */
function visitsIn<Log extends { periodOfTime: string }>(place: Place, logs: Log[], asked: Record<string, string>) {
  const { StartTime = '', EndTime, MonthTime = '', PerformanceAppraisalCycleId: cycleId } = asked
  // Times are compared as ISO text, so a day works as a bound: '2020-04-01T00:00:00' sorts after
  // '2020-04-01' and falls outside that EndTime. A condition that isn't given lets every log
  // through; those given must all hold.
  const isAsked = ({ periodOfTime: time }: Log) => time >= StartTime && (!EndTime || time < EndTime)
    && time.startsWith(MonthTime) && (!cycleId || isIn(cycleOf(place, cycleId), time))
  // The filter makes a new array, so sorting doesn't reorder the stored logs.
  return logs.filter(isAsked).sort((a, b) => b.periodOfTime.localeCompare(a.periodOfTime))
}

const readers = allow(
  'PartyMember', 'GridMember', 'AdminMember', 'CommunitySecretary', 'PartyBranch', 'GeneralPartyBranch', 'PartyCommittee')

/**
 * Sent as residentsId when a visit was to no particular household.
 */
const COMMUNITY = -1

function visitWith({ place }: Caller, id: string) {
  const visit = place.visits.find(one => String(one.id) === id)
  if (!visit) throw refuse('该日志不存在或已删除!', 404)
  return visit
}

/** The day since when somebody has been a key person; nothing for anybody else. */
const keyPersonSince = ({ heldLabels }: Place, memberId: number) => heldLabels
  .filter(one => one.memberId === memberId && keyLabels.includes(one.metaId)).map(one => one.createDate.slice(0, 10)).sort()[0]

/**
 * Adds a lower bound of one photo to the limit that fewPhotos already sets.
 */
const visitPhotos = fewPhotos.refine(({ length }) => length > 0, '请提交走访图片!')

/** A phone's calendar may be a day ahead of the server's. */
const hasCome = (time: string) => time.slice(0, 10) <= daysAgo(-1).slice(0, 10)

/**
 * Precision -1 accepts minutes without seconds. The transform runs last and turns 2020-03-05T14:30
 * into 2020-03-05T14:30:00, so that stored times have one format and compare correctly as text.
 */
const visitForm = z.object({
  periodOfTime: z.iso.datetime({ local: true, precision: -1, error: '请将日期时间选择完整!' })
    .refine(hasCome, '走访日期不能晚于今天!')
    .transform(time => `${time.slice(0, 16)}:00`),
  visitContent: z.string().min(1),
  comment: text,
})

const partyVisitForm = visitForm.extend({
  residentsId: whole, visitWay: code([1, 2, 3, 4, 5, 6], '请选择走访方式!'), visitImagePath: visitPhotos,
})

/**
 * Has fewer ways of visiting than the party member's form, allows a visit without photos, and
 * replaces the content rule with a stricter one.
 */
const keyPersonVisitForm = visitForm.extend({
  familyMemberId: whole, visitWay: code([1, 2, 3, 4], '请选择走访方式!'), visitImagePath: fewPhotos, isOpinoin: flag.optional(),
  visitContent: z.string().min(6, '请仔细描述走访内容,至少输入六个字符!'),
})

/**
 * The closing rule looks at two fields together: the opinion's text is required only when an
 * opinion is to be written.
 */
const residentVisitForm = z.object({
  partiesName: filled(),
  partiesTel: filled(),
  partiesAddress: filled(),
  visitDate: z.iso.date(),
  content: z.string().min(1),
  visitPictureImagePath: visitPhotos,
  isWritePublicOpinion: flag,
  specificContent: text,
  pictureImagePath: fewPhotos,
}).refine(form => !form.isWritePublicOpinion || form.specificContent, '请填写民意内容!')

/** Logs of visits: to households, to key persons and to single residents. */
export const logs = new Hono<Env>()
  .get('/partymemberworklog/list', readers, c => {
    const { place, user } = c.var
    // A party member always gets the own logs, whatever UserId says; other readers choose the
    // author.
    const author = user.role.tag === 'PartyMember' ? String(user.id) : c.req.query('UserId')
    // The result of memberOf isn't used; the call is there for its check of the requested author.
    if (isOrganisation(c.var)) memberOf(c.var, 'userId', author)
    return c.json(pageOf(c, visitsIn(place, place.visits.filter(one => String(one.userId) === author), c.req.query())))
  })

  .post('/partymemberworklog', allow('PartyMember'), body(partyVisitForm), c => {
    const form = c.req.valid('json')
    // The head's name is copied into the log, so later changes to the household don't alter it. A
    // visit to the community has no name.
    const name = form.residentsId === COMMUNITY ? undefined : headOf(householdWith(c.var, form.residentsId)).name
    c.var.place.visits.unshift({ ...form, id: newId(), userId: c.var.user.id, name, isTrue: true, reply: null })
    return c.json({})
  })

  .patch('/partymemberworklog/reply/:id', allow('GridMember'), body(z.object({ reply: filled('请输入回复内容!') })), c => {
    const visit = visitWith(c.var, c.req.param('id'))
    // One answer per log. The form refuses an empty reply, so an answered log can always be told
    // from an open one.
    if (visit.reply) throw refuse('该日志已回复!')
    visit.reply = c.req.valid('json').reply
    return c.json({})
  })

  .patch('/partymemberworklog/istrue/:id', allow('GridMember'), query(z.object({ IsTrue: flag })), c => {
    visitWith(c.var, c.req.param('id')).isTrue = c.req.valid('query').IsTrue
    return c.json({})
  })

  .delete('/partymemberworklog/:id', allow('PartyMember'), c => {
    const { place, user } = c.var
    const visit = visitWith(c.var, c.req.param('id'))
    // The lookup comes first, so a missing log gives a 404 and somebody else's a 403.
    if (visit.userId !== user.id) throw refuse('只能删除自己的日志!', 403)
    place.visits.splice(place.visits.indexOf(visit), 1)
    return c.json({})
  })

  .get('/gridmemberworklog/list', allow('GridMember', 'AdminMember', 'CommunitySecretary'), c => {
    const { place, user } = c.var
    const gridId = Number(c.req.query('GridId'))
    const found = place.keyPersonVisits
      .filter(one => user.role.tag === 'GridMember' ? one.userId === user.id : one.gridId === gridId)
    return c.json(pageOf(c, visitsIn(place, found, c.req.query())))
  })

  .post('/gridmemberworklog', allow('GridMember'), body(keyPersonVisitForm), c => {
    const { place, user } = c.var
    const form = c.req.valid('json')
    const { household: { gridId }, resident: { id, name } } = residentOf(c.var, form.familyMemberId)
    const since = keyPersonSince(place, id)
    if (!since) throw refuse('该人员不是重点人员!')
    // since is a bare day, so any time on that day sorts after it: with 2020-03-05, a visit at
    // 2020-03-05T00:00:00 passes and one at 2020-03-04T23:59:00 doesn't.
    if (form.periodOfTime < since) throw refuse('走访时间不能小于添加重点标签的时间!')
    place.keyPersonVisits.unshift({ ...form, id: newId(), userId: user.id, gridId, name })
    return c.json({})
  })

  .patch('/gridmemberlog/:residentsId', allow('GridMember'), body(residentVisitForm), c => {
    const { place, user: { id: userId } } = c.var
    const { partiesName, partiesTel, partiesAddress, specificContent, pictureImagePath, ...visit } = c.req.valid('json')
    // householdWith is evaluated while the entry is being built, so if it throws, nothing has been
    // added yet.
    place.residentLogs.unshift({
      id: newId(),
      userId,
      residentsId: householdWith(c.var, c.req.param('residentsId')).id,
      visitName: partiesName,
      visitAddress: partiesAddress,
      visitDate: `${visit.visitDate}T00:00:00`,
      content: visit.content,
      visitPicture: visit.visitPictureImagePath,
    })
    // The opinion gets its own photos, not those of the visit, which stay with the log.
    if (visit.isWritePublicOpinion) {
      fileOpinion(c.var, { partiesName, partiesTel, partiesAddress, specificContent, pictureImagePath })
    }
    return c.json({})
  })

  .get('/gridmemberlog/list', allow('GridMember'), c => {
    const { place, user } = c.var
    const { residentsId, id } = c.req.query()
    // The household must be named: without residentsId nothing matches. An id narrows the list
    // further to a single note.
    const found = place.residentLogs
      .filter(one => one.userId === user.id && String(one.residentsId) === residentsId && (!id || String(one.id) === id))
    return c.json(pageOf(c, found.sort((a, b) => b.visitDate.localeCompare(a.visitDate))))
  })
