// @vitest-environment node
import { expect, test } from 'vitest'
import type {
  BuildingRecord, BuildingTaskStatistics, HouseRecord, PopulationRecord, ReliefHsRecord, ReliefLdRecord, UnitRecord,
} from '../../../src/api/collection'
import { allRows, login, send, withPhotos, type Ask } from '../../testClient'

const collector = () => login('GridMember', '')

const listed = <Row>(ask: Ask, what: string, query = '') => allRows<Row>(ask, `/hecai/${what}/list`, query)
const buildingsOf = (ask: Ask) => listed<BuildingRecord>(ask, 'Building')
const housesOf = (ask: Ask, { ld_id }: BuildingRecord) => listed<HouseRecord>(ask, 'Houses', `Ld_id=${ld_id}`)
const unitsOf = (ask: Ask, { hs_id }: HouseRecord) => listed<UnitRecord>(ask, 'Unit', `Hs_id=${hs_id}`)

async function progressOf(ask: Ask, { ld_id }: BuildingRecord) {
  const [row] = await listed<BuildingTaskStatistics>(ask, 'Building/summary', `ld_id=${ld_id}`)
  return { state: row!.buildingBaseInfo.mj_check_status, checked: row!.houseCountChecked }
}

// Ids are read as their owner and then used by a second collector. The answer must be 404, as if
// the records didn't exist.
test('nobody reads or changes the tasks of somebody else', async () => {
  const ask = await collector()
  const building = (await buildingsOf(ask))[0]!
  // The seed puts people only above the ground floor. House 201 is the first such house and gets
  // four.
  const house = (await housesOf(ask, building)).find(one => one.hsh === '201')!
  const [person] = await listed<PopulationRecord>(ask, 'Population', `Hs_id=${house.hs_id}`)
  const [unit] = await listed<UnitRecord>(ask, 'Unit')
  const [task] = await listed<ReliefLdRecord>(ask, 'ReliefLd')

  const other = await login('GridMember', '', 1)
  // The PUT calls carry the owner's unchanged record, so the refusal comes from the id and not
  // from a faulty form.
  for (const [call, body] of [
    [`PUT /hecai/Building/${building.ld_id}`, building],
    [`GET /hecai/Houses/list?Ld_id=${building.ld_id}`],
    [`PUT /hecai/Houses/${house.hs_id}`, house],
    [`GET /hecai/Population/list?Hs_id=${house.hs_id}`],
    [`DELETE /hecai/Population/${person!.id}`],
    [`GET /hecai/Unit/associate/${house.hs_id}/${unit!.id}`],
    [`GET /hecai/ReliefLd/${task!.id}`],
  ] as const) await expect(other(call, body), call).rejects.toThrow('404')

  // A foreign `UserId` is stopped by the middleware before a route runs, hence 403 and not 404.
  await expect(other('GET /hecai/Building/list?UserId=109')).rejects.toThrow('403')
  await expect(buildingsOf(await login('PartyMember', ''))).rejects.toThrow('403')
  expect((await send('GET /api/hecai/Statistics')).status).toBe(402)
  expect((await send('POST /api/fileUpload', ...withPhotos({}, { image: 1 }))).status).toBe(402)
})

// The seed gives the second building one floor with two doors, so `first` and `last` are all its
// houses.
test('a building goes under review with its last house, and a house counts once', async () => {
  const ask = await collector()
  const building = (await buildingsOf(ask))[1]!
  const [first, last] = await housesOf(ask, building)
  await ask(`PUT /hecai/Building/${building.ld_id}`, building)
  await ask(`PUT /hecai/Houses/${first!.hs_id}`, first)
  // The repeat must leave `checked` at 1; a plain counter would reach 2 and hand the building in
  // too early.
  await ask(`PUT /hecai/Houses/${first!.hs_id}`, first)
  expect(await progressOf(ask, building)).toEqual({ state: 3, checked: 1 })

  await ask(`PUT /hecai/Houses/${last!.hs_id}`, last)
  expect(await progressOf(ask, building)).toEqual({ state: 1, checked: 2 })
  await expect(ask(`PUT /hecai/Building/${building.ld_id}`, building)).rejects.toThrow('不能再修改')
})

// The first building has 3 staircases, 7 floors and 3 doors, so 63 houses. None is checked, yet
// the building goes straight to state 1 once `find_flag` is set.
test('a building that can\'t be found waits for no house', async () => {
  const ask = await collector()
  const building = (await buildingsOf(ask))[0]!
  await ask(`PUT /hecai/Building/${building.ld_id}`, { ...building, find_flag: 1, find_flag_remark: '已拆除' })
  expect(await progressOf(ask, building)).toEqual({ state: 1, checked: 0 })
})

test('a house keeps its newest three photos, each once; faulty forms change nothing', async () => {
  const ask = await collector()
  const building = (await buildingsOf(ask))[0]!
  // Read afresh at each call. The seed gives house 102 three photos, so one more pushes the oldest
  // out, and no certificate number, which the second fault below relies on.
  const stored = async () => (await housesOf(ask, building)).find(one => one.hsh === '102')!
  const house = await stored()
  const zImagePath = await ask<string[]>('POST /fileUpload', ...withPhotos({ type: '1' }, { image: 1 }))

  // Each form also carries a changed `empty_reason`, which would show in the comparison below if
  // part of a refused form were stored.
  for (const fault of [{ zImagePath: ['/files/civora/photos/none.jpg'] }, { bdc_flag: 1 }, { hs_user_type: 99 }, { empty_flag: null }]) {
    await expect(ask(`PUT /hecai/Houses/${house.hs_id}`, { ...house, empty_reason: '改', ...fault })).rejects.toThrow('400')
  }
  // `placeName` trims ' 1' to '1', so this names the same staircase, floor and door as the stored
  // house.
  await expect(ask(`POST /hecai/Houses/${building.ld_id}`, { ...house, dyh: '1', lch: ' 1' })).rejects.toThrow('该户室已存在')
  expect(await stored()).toEqual(house)

  await ask(`PUT /hecai/Houses/${house.hs_id}`, { ...house, zImagePath })
  // The second time the path is already known and `fillIn` adds nothing, so the photos move up by
  // one place, not by two.
  await ask(`PUT /hecai/Houses/${house.hs_id}`, { ...house, zImagePath })
  expect(await stored()).toMatchObject({ img1: house.img2, img2: house.img3, img3: btoa('image') })
})

test('a unit that is linked with two houses leaves one at a time', async () => {
  const ask = await collector()
  // The list starts with the cellar rooms B101 to B103. The fourth house is shop 101, where the
  // seed registers the first firm, already linked with B101.
  const [cellar, otherCellar, , shop] = await housesOf(ask, (await buildingsOf(ask))[0]!)
  const { id } = (await unitsOf(ask, shop!))[0]!
  // Gives null where the unit is registered, and the house's own id where it is only linked.
  const links = () =>
    Promise.all([cellar!, otherCellar!, shop!].map(async house => (await unitsOf(ask, house)).map(one => one.hs_id)))

  await ask(`GET /hecai/Unit/associate/${otherCellar!.hs_id}/${id}`)
  expect(await links()).toEqual([[cellar!.hs_id], [otherCellar!.hs_id], [null]])
  await expect(ask(`GET /hecai/Unit/associate/${shop!.hs_id}/${id}`)).rejects.toThrow('已在此户室')

  await ask(`GET /hecai/Unit/cancelassociate/${cellar!.hs_id}/${id}`)
  // Deleting ends the registration at the shop but must leave the link with the other cellar.
  await ask(`DELETE /hecai/Unit/${id}`)
  expect(await links()).toEqual([[], [otherCellar!.hs_id], []])
})

test('relief tasks that are handed in are neither changed, marked nor deleted', async () => {
  const ask = await collector()
  const building = (await listed<ReliefLdRecord>(ask, 'ReliefLd')).find(one => one.mj_check_status === 1)!
  const house = (await listed<ReliefHsRecord>(ask, 'ReliefHs')).find(one => one.mj_check_status === 2)!
  // Both handed-in states are tried: 1 on a building, 2 on a house. The first call is a GET that
  // would write.
  for (const [call, body] of [
    [`GET /hecai/ReliefLd/${building.id}`], [`PUT /hecai/ReliefLd/${building.id}`, building],
    [`DELETE /hecai/ReliefHs/${house.id}`], [`PUT /hecai/ReliefHs/${house.id}`, house],
  ] as const) await expect(ask(call, body), call).rejects.toThrow('不能再修改')
})
