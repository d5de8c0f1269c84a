/*
 * Takes in what residents ask for, lists it, deletes it while it waits and lets its author rate
 * the finished work. Each filing route checks the role and a zod form first and then ends in
 * fileOpinion, which sets author, stage and dates itself. The opinions live in `place.opinions`,
 * the newest first, and are changed in place. An opinion is tied to a task by `taskCenterId`,
 * which is null at first; the rating finds its opinion through that id and marks both records.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import type { OpinionBody } from '../../../src/api/opinion'
import { householdWith } from '../../records/people'
import { stars, taskOf } from '../../records/tasks'
import { memberOf } from '../../records/units'
import { DONE, cycleOf, isIn, isService, type Opinion } from '../../records/work'
import { refuse, type Caller, type Env } from '../../server/frame'
import { newId } from '../../server/ids'
import { body, code, fewPhotos, filled, flag, text, whole } from '../../server/input'
import { pageOf } from '../../server/paging'
import { allow } from '../../server/roles'
import { serverTime } from '../../server/time'

/**
 * The stage in which an opinion is filed, and the only one in which it can be deleted.
 */
const WAITING = 1
/**
 * Stored as taskInitiationType: 2 if a party member files the opinion, 3 for any other role.
 * Ratings are taken with 2 only.
 */
const [BY_PARTY_MEMBER, BY_COMMUNITY] = [2, 3] as const

const name = filled('请填写服务对象姓名！')
/**
 * Digits, spaces, plus and hyphen pass, as in '0555-0101'; the text 'null' does not. A missing
 * number gets the same message as a wrong one.
 */
const tel = z.string('请修正手机号码！').regex(/^[\d +-]+$/, '请修正手机号码！')
const address = filled('请填写居住地址！')
const wish = z.object({ specificContent: z.string().min(1, '请填写任务具体内容！'), pictureImagePath: fewPhotos })

const opinionForm = wish.extend({ partiesName: name, partiesTel: tel, partiesAddress: address })

/**
 * This form arrives with shorter keys and is renamed, so that fileOpinion gets the same shape from
 * every route. The transform has to come last, as its result can no longer be extended.
 */
const communityForm = wish.extend({ name, tel, address })
  .transform(({ name, tel, address, ...rest }) => ({ partiesName: name, partiesTel: tel, partiesAddress: address, ...rest }))

/**
 * A plain object of fields and not a schema, so that it can be added to opinionForm and spread
 * into demandForm alike. Only gender may be left out.
 */
const appeal = {
  gender: code([0, 1, 2]).optional(), appAppealType: z.enum(['1', '2', '3', '4']), anonymousOrNot: flag, needFollowUp: flag,
  occurrenceTime: text,
}

/** A grid member takes a demand down whatever is known of the resident. */
const demandForm = wish.extend({ partiesName: text, partiesTel: text, partiesAddress: text, ...appeal })

const rating = stars.extend({ taskCenterId: whole, taskInitiationType: code([BY_PARTY_MEMBER]) })

/** A new opinion waits for its review. Its author is the caller, whomever the request names. */
export function fileOpinion({ place, user }: Caller, form: OpinionBody) {
  // The form is spread first, so that nothing in it can replace the id, author or stage set below.
  const opinion: Opinion = {
    ...form,
    id: newId(),
    userId: user.id,
    createDate: serverTime(),
    taskType: 0,
    taskStatus: WAITING,
    taskCenterId: null,
    taskInitiationType: user.role.tag === 'PartyMember' ? BY_PARTY_MEMBER : BY_COMMUNITY,
    attachment: [],
    partyMemberIsEvaluation: 0,
  }
  // Added at the front, which keeps the list newest first without sorting.
  place.opinions.unshift(opinion)
  return opinion
}

/**
 * Named route by route and not for the whole router, because the list and the deletion are open to
 * further roles.
 */
const partyMembers = allow('PartyMember')
const gridMembers = allow('GridMember')

/** What residents ask for, from the day when it is filed to its rating. */
export const opinions = new Hono<Env>()
  // a party member reads the own, an organisation those of one of its members
  .get('/publicopiniondemands/list', c => {
    const { place, user } = c.var
    const query = c.req.query()
    // For a party member UserId is ignored. For everybody else memberOf has to find the named
    // member, and refuses if it can't.
    const author = user.role.tag === 'PartyMember' ? user.id : memberOf(c.var, 'userId', query.UserId).userId
    // Both spellings are read. Without a status, or with one that is no number, the result is 0 or
    // NaN; both are falsy and switch the filter off.
    const status = Number(query.TaskStatus ?? query.taskStatus ?? 0)
    const cycle = query.PerformanceAppraisalCycleId && cycleOf(place, query.PerformanceAppraisalCycleId)
    return c.json(pageOf(c, place.opinions.filter(one =>
      one.userId === author && (!status || one.taskStatus === status) && (!cycle || isIn(cycle, one.createDate)))))
  })

  .post('/publicopiniondemands', partyMembers, body(opinionForm), c => c.json(fileOpinion(c.var, c.req.valid('json'))))

  // needs a login, in spite of its path
  .post('/public/publicopiniondemands/resident', partyMembers, body(communityForm), c =>
    c.json(fileOpinion(c.var, c.req.valid('json'))))

  .post('/publicopiniondemands/gridtaskcenter', gridMembers, body(opinionForm), c => c.json(fileOpinion(c.var, c.req.valid('json'))))

  .patch('/gridmemberlog/partymember/:residentsId', partyMembers, body(opinionForm.extend(appeal)), c => {
    // Called only for its refusal: the household must be one the caller may work with. It has to
    // come before the filing.
    householdWith(c.var, c.req.param('residentsId'))
    return c.json(fileOpinion(c.var, c.req.valid('json')))
  })

  .patch('/gridmemberlog/gridmember/:residentsId', gridMembers, body(demandForm), c => {
    // Looked up first, so that a refused household leaves neither an opinion nor a log entry.
    const household = householdWith(c.var, c.req.param('residentsId'))
    const form = c.req.valid('json')
    const opinion = fileOpinion(c.var, form)
    // The visit is logged beside the opinion, with an id of its own, but with the opinion's author
    // and date, so that the two records agree.
    c.var.place.residentLogs.unshift({
      id: newId(),
      userId: opinion.userId,
      residentsId: household.id,
      visitName: form.partiesName,
      visitAddress: form.partiesAddress,
      visitDate: opinion.createDate,
      content: form.specificContent,
      visitPicture: form.pictureImagePath,
    })
    return c.json(opinion)
  })

  .delete('/publicopiniondemands/:id', c => {
    const { user, place: { opinions } } = c.var
    // The author is part of the search, so somebody else's opinion gives the same 404 as an
    // unknown id.
    const opinion = opinions.find(one => one.id === Number(c.req.param('id')) && one.userId === user.id)
    if (!opinion) throw refuse('该民意不存在或已删除!', 404)
    if (opinion.taskStatus !== WAITING) throw refuse('该民意已审核，不能删除!')
    opinions.splice(opinions.indexOf(opinion), 1)
    return c.json({})
  })

  .post('/taskevaluation', partyMembers, body(rating), c => {
    const { user, place } = c.var
    const { taskCenterId, ...scores } = c.req.valid('json')
    const task = taskOf(c.var, taskCenterId)
    // The task alone isn't enough: it must have grown out of an opinion of the caller.
    const opinion = place.opinions.find(one => one.taskCenterId === task.id && one.userId === user.id)
    if (!opinion || !isService(task) || task.taskStatus !== DONE) throw refuse('该任务当前不能评价!')
    if (opinion.partyMemberIsEvaluation) throw refuse('该任务已评价!')
    // Both records carry the mark, and only after all checks. The opinion's mark is what stops a
    // second rating.
    opinion.partyMemberIsEvaluation = task.partyMemberIsEvaluation = 1
    // `scores` is the form without taskCenterId: the stars and the taskInitiationType.
    task.ratings.push(scores)
    return c.json({})
  })
