/*
 * Serves lists and edits of buildings, houses, people and units, which all live in the one
 * collection that `collectionOf` gives for the request. Handlers look a record up by id and change
 * it in place, since units refer to their houses as objects, while houses and people carry the id
 * of what they belong to. Saving a building or a house marks it verified and then runs
 * `handInWhenDone`, so whichever of these saves comes last hands the building in.
 */
import { Hono } from 'hono'
import type { BuildingTaskStatistics, UnitRecord } from '../../../src/api/collection'
import type { Id } from '../../../src/api/records'
import { refuse, type Env } from '../../server/frame'
import { newId } from '../../server/ids'
import { body } from '../../server/input'
import { mapPage, pageOf } from '../../server/paging'
import { buildingForm, houseForm, newHouseForm, personForm, unitForm } from './forms'
import {
  collectionOf, fillIn, isHandedIn, recordAmong, stillOpen, uploadAt, type Building, type Collection, type House, type Unit,
} from './records'

const buildingOf = ({ buildings }: Collection, id?: Id) => recordAmong(buildings, one => one.ld_id, String(id))
const houseOf = ({ houses }: Collection, id?: string) => recordAmong(houses, one => one.hs_id, id)
const personOf = ({ people }: Collection, id: string) => recordAmong(people, one => one.id, id)
const unitOf = ({ units }: Collection, id: string) => recordAmong(units, one => one.record.id, id)

const housesIn = ({ houses }: Collection, { ld_id }: Building) => houses.filter(one => one.ld_id === ld_id)
/**
 * Compares house objects, not ids, so a house has to be changed in place: a copy put into `houses`
 * would match neither `home` nor `linked`.
 */
const isIn = (unit: Unit, house: House) => unit.home === house || unit.linked.has(house)

/**
 * Counts afresh on each call. `buildingUnitCount` goes by the text of `dyh`, so houses with 1, 1
 * and 2 make two. A unit record that touches several of these houses counts once in `unitCount`,
 * because `some` stops at the first match.
 */
function summaryOf(own: Collection, building: Building): BuildingTaskStatistics {
  const houses = housesIn(own, building)
  return {
    buildingBaseInfo: building,
    buildingUnitCount: new Set(houses.map(one => String(one.dyh))).size,
    houseCountChecked: houses.filter(one => one.isVerified).length,
    houseCountTotal: houses.length,
    population: own.people.filter(person => houses.some(one => one.hs_id === person.hs_id)).length,
    unitCount: own.units.filter(unit => houses.some(house => isIn(unit, house))).length,
  }
}

/** No way leads to the houses of a building that is under review: so it waits for them, unless it can't be found. */
function handInWhenDone(own: Collection, building: Building) {
  // `Number` is needed because the text '0' would count as true by itself. With no houses `every`
  // holds, so such a building is done as soon as it is verified.
  const isDone = building.isVerified && (Number(building.find_flag) || housesIn(own, building).every(one => one.isVerified))
  // A house may be saved after the hand-in and come through here again; the status is then left as
  // it is.
  if (isDone && !isHandedIn(building)) building.mj_check_status = 1
}

/** `hs_id` names the house that was asked for, if the unit is only linked with it. */
const unitRowOf = ({ record, home, linked }: Unit, asked?: House): UnitRecord =>
  ({ ...record, hs_id: asked && linked.has(asked) ? asked.hs_id : null, bzdz: (home ?? asked)?.hs_bzdz ?? '' })

const buildings = new Hono<Env>()
  .get('/list', c => c.json(pageOf(c, collectionOf(c.var).buildings)))

  .get('/summary/list', c => {
    const own = collectionOf(c.var)
    const { ld_id, IsFinish } = c.req.query()
    const isWanted = (one: Building) => (!ld_id || String(one.ld_id) === ld_id) && (IsFinish !== 'false' || !isHandedIn(one))
    const page = pageOf(c, own.buildings.filter(isWanted))
    return c.json(mapPage(page, one => summaryOf(own, one)))
  })

  .put('/:id', body(buildingForm), c => {
    const own = collectionOf(c.var)
    const building = stillOpen(buildingOf(own, c.req.param('id')))
    fillIn(c.var, building, c.req.valid('json'))
    building.isVerified = true
    // Reads `isVerified`, so it has to come after the line that sets it.
    handInWhenDone(own, building)
    return c.json({})
  })

// Houses, people and units stay open in any state: the last house hands its building in before its people are seen to.

const houses = new Hono<Env>()
  .get('/list', c => {
    const own = collectionOf(c.var)
    return c.json(pageOf(c, housesIn(own, buildingOf(own, c.req.query('Ld_id')))))
  })

  .post('/:buildingId', body(newHouseForm), c => {
    const own = collectionOf(c.var)
    const building = buildingOf(own, c.req.param('buildingId'))
    const { zImagePath, ...form } = c.req.valid('json')
    // A house is the same only if all three parts match. Stored parts are made text first, so 1,
    // 2, 201 equals '1', '2', '201', while another floor or room makes a new house.
    const isThere = (one: House) => (['dyh', 'lch', 'hsh'] as const).every(key => String(one[key]) === form[key])
    if (housesIn(own, building).some(isThere)) throw refuse('该户室已存在!')
    // The ids follow the spread so that nothing in the form can replace them, and `ld_id` is
    // copied from the building because `housesIn` compares it strictly. Starting as verified, the
    // new house can't hold its building back.
    const house: House = { ...form, hs_id: newId(), ld_id: building.ld_id, isVerified: true }
    fillIn(c.var, house, { zImagePath })
    own.houses.push(house)
    return c.json({})
  })

  .put('/:id', body(houseForm), c => {
    const own = collectionOf(c.var)
    const house = houseOf(own, c.req.param('id'))
    fillIn(c.var, house, c.req.valid('json'))
    house.isVerified = true
    // With the building verified and two of three houses done, saving the third one sets
    // `mj_check_status` to 1 here.
    handInWhenDone(own, buildingOf(own, house.ld_id))
    return c.json({})
  })

const people = new Hono<Env>()
  .get('/list', c => {
    const own = collectionOf(c.var)
    const { hs_id } = houseOf(own, c.req.query('Hs_id'))
    return c.json(pageOf(c, own.people.filter(one => one.hs_id === hs_id)))
  })

  .post('/:houseId', body(personForm), c => {
    const own = collectionOf(c.var)
    const { hs_id } = houseOf(own, c.req.param('houseId'))
    const form = c.req.valid('json')
    if (own.people.some(one => one.hs_id === hs_id && one.gmsfhm === form.gmsfhm)) throw refuse('该住户已登记在此户室!')
    own.people.push({ ...form, id: newId(), hs_id })
    return c.json({})
  })

  .put('/:id', body(personForm), c => {
    Object.assign(personOf(collectionOf(c.var), c.req.param('id')), c.req.valid('json'))
    return c.json({})
  })

  .delete('/:id', c => {
    const own = collectionOf(c.var)
    // `indexOf` goes by identity and needs an element of this very array: at -1, `splice` would
    // take out the last person instead.
    own.people.splice(own.people.indexOf(personOf(own, c.req.param('id'))), 1)
    return c.json({})
  })

const units = new Hono<Env>()
  .get('/list', c => {
    const own = collectionOf(c.var)
    const { Hs_id, Tyshxydm, Zcmc = '' } = c.req.query()
    const house = Hs_id ? houseOf(own, Hs_id) : undefined
    const isWanted = (one: Unit) =>
      (!house || isIn(one, house)) && (!Tyshxydm || one.record.tyshxydm === Tyshxydm) && one.record.jgmc.includes(Zcmc)
    return c.json(pageOf(c, own.units.filter(isWanted).map(one => unitRowOf(one, house))))
  })

  // these two write, although they are GETs
  .get('/associate/:houseId/:id', c => {
    const own = collectionOf(c.var)
    const [house, unit] = [houseOf(own, c.req.param('houseId')), unitOf(own, c.req.param('id'))]
    if (isIn(unit, house)) throw refuse('该单位已在此户室!')
    unit.linked.add(house)
    return c.json({})
  })

  .get('/cancelassociate/:houseId/:id', c => {
    const own = collectionOf(c.var)
    // `delete` tells whether the link was there. A unit's home is not a link, so it can't be
    // cancelled here.
    if (!unitOf(own, c.req.param('id')).linked.delete(houseOf(own, c.req.param('houseId')))) throw refuse('该单位未关联此户室!')
    return c.json({})
  })

  .put('/:id', body(unitForm), c => {
    const { record } = unitOf(collectionOf(c.var), c.req.param('id'))
    const { zImagePath, ...form } = c.req.valid('json')
    if (zImagePath) uploadAt(c.var, zImagePath)
    // Without a new photo the last argument is empty, which `Object.assign` skips, so the stored
    // path stays.
    Object.assign(record, form, zImagePath && { zImagePath })
    return c.json({})
  })

  .delete('/:id', c => {
    const unit = unitOf(collectionOf(c.var), c.req.param('id'))
    if (!unit.home) throw refuse('该单位未登记在任何户室!')
    // Only the home goes: the record stays in `units` and is still listed under the houses it is
    // linked with.
    unit.home = undefined
    return c.json({})
  })

/** Buildings, their houses, and the people and units in those. */
export const verification = new Hono<Env>()
  .route('/Building', buildings)
  .route('/Houses', houses)
  .route('/Population', people)
  .route('/Unit', units)
