/*
 * Offers the label definitions and manages which persons hold which labels. Definitions are fixed
 * seed data, while held labels sit in the place's shared heldLabels list, tied to a person by
 * memberId and to a definition by metaId. Handlers that concern a person resolve it through
 * residentOf first. Submitted answers then pass through valuesFor, which fits them to the form of
 * the label.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import type { HeldMetaContent, MemberMeta } from '../../../src/api/household'
import type { Id } from '../../../src/api/records'
import { residentOf } from '../../records/people'
import { labelGroups, labels as definitions, type Label } from '../../seed/labels'
import { refuse, type Caller, type Env } from '../../server/frame'
import { body, text, whole } from '../../server/input'
import { pageOf } from '../../server/paging'
import { allow } from '../../server/roles'
import { serverTime } from '../../server/time'

const entry = z.object({ metaId: whole, comment: text, param: z.record(z.string(), z.string()) })
/**
 * Here id is the person's, not that of a held label; the pair of id and metaId finds the entry.
 */
const heldEntry = entry.extend({ id: whole })

function labelWith(id: Id) {
  // Ids from a path are text, hence the conversion. Text that is no number becomes NaN, equals no
  // id and ends in the 404.
  const label = definitions.find(one => one.id === Number(id))
  if (!label) throw refuse('该标签不存在!', 404)
  return label
}

const heldBy = ({ place }: Caller, memberId: number) => place.heldLabels.filter(one => one.memberId === memberId)

function heldLabel(caller: Caller, memberId: Id, metaId: Id) {
  const { resident } = residentOf(caller, memberId)
  // Uses the id of the resolved resident, because memberId may still be text and heldBy compares
  // strictly.
  const held = heldBy(caller, resident.id).find(one => one.metaId === Number(metaId))
  if (!held) throw refuse('该人员没有此标签!', 404)
  return held
}

/** The values of the label's own fields, and of no others. */
function valuesFor({ form }: Label, param: Record<string, string>) {
  // An empty answer counts as missing. With a required field a and an optional b, { a: 'x', c: 'y'
  // } becomes { a: 'x', b: '' }.
  const missing = form.find(one => one.isRequired && !param[one.columnName])
  if (missing) throw refuse(`${missing.displayName}为必填项`)
  return Object.fromEntries(form.map(one => [one.columnName, param[one.columnName] ?? '']))
}

/** Labels of persons. What a label asks for is in its form; a held label carries the answers. */
export const labels = new Hono<Env>()
  .get('/metagroup/list', c => c.json(pageOf(c, labelGroups)))

  .get('/meta/list', c => {
    // Without MetaGroupId the conversion gives NaN, which matches no group, so the list is empty.
    const group = definitions.filter(one => one.groupId === Number(c.req.query('MetaGroupId')))
    return c.json(pageOf(c, group.map(({ id, name }) => ({ id, name }))))
  })

  .get('/metacontrols/:id', c => c.json(labelWith(c.req.param('id')).form))

  .get('/mobileterminal/metas', c => {
    const { id } = residentOf(c.var, c.req.query('Id')).resident
    const metas = heldBy(c.var, id).map(({ metaId }) => ({ metaId, metaName: labelWith(metaId).name }))
    return c.json<MemberMeta[]>([{ id, metas }])
  })

  .post('/familymember/:id/metas', allow('GridMember', 'PartyMember'), body(z.array(entry)), c => {
    const { user, place } = c.var
    const memberId = residentOf(c.var, c.req.param('id')).resident.id
    const given = c.req.valid('json').map(({ metaId, comment, param }) => {
      const label = labelWith(metaId)
      if (heldBy(c.var, memberId).some(one => one.metaId === label.id)) throw refuse('该人员已有此标签!')
      const filled = { comment, param: valuesFor(label, param) }
      return { memberId, metaId: label.id, operator: user.nickname, createDate: serverTime(), ...filled }
    })
    // Stored only after every entry has passed, so a refusal thrown above leaves nothing of the
    // request behind.
    place.heldLabels.push(...given)
    return c.json({})
  })

  .put('/familymember/familymembermetaaccessoryfield', allow('GridMember', 'PartyMember'), body(heldEntry), c => {
    const { id, metaId, comment, param } = c.req.valid('json')
    const held = heldLabel(c.var, id, metaId)
    // Operator and creation date stay as they were. The date matters elsewhere: the logs take it
    // as the day since when somebody is a key person.
    Object.assign(held, { comment, param: valuesFor(labelWith(metaId), param) })
    return c.json({})
  })

  .get('/familymember/:id/:metaId', c => {
    // The fields come from the label's definition and the values from the held label; a field
    // without a stored answer shows empty.
    const { metaId, comment, operator, createDate, param } = heldLabel(c.var, c.req.param('id'), c.req.param('metaId'))
    return c.json<HeldMetaContent>({
      comment,
      operator,
      createDate,
      formControlsStyleInfoModels: labelWith(metaId).form.map(one => ({ ...one, value: param[one.columnName] ?? '' })),
    })
  })

  .delete('/familymember/:id/:metaId', allow('GridMember'), c => {
    const { heldLabels } = c.var.place
    // heldLabel throws before splice runs if there is no such label, so the index is never -1.
    heldLabels.splice(heldLabels.indexOf(heldLabel(c.var, c.req.param('id'), c.req.param('metaId'))), 1)
    return c.json({})
  })
