// @vitest-environment node
import { expect, test } from 'vitest'
import { login, ownPlace } from '../../testClient'

test('a snapshot is verified once and then decided on once, by a grid member', async () => {
  const [ask, member] = [await login('GridMember'), await login('PartyMember')]
  // Takes two waiting snapshots and keeps the start of their request lines, not their ids, so that
  // only the action has to be appended.
  const [one, other] = ownPlace().snapshots.filter(one => one.taskStatus === 1).map(({ id }) => `PATCH /takepictures/${id}`)

  await expect(member('GET /takepictures/list')).rejects.toThrow('403')
  await expect(member(`${one}/verify`, { isTrue: true })).rejects.toThrow('403')
  // Nothing is verified yet, so isTrue is still null and counts as not passed.
  await expect(ask(`${one}/ispush`, { pushStatus: 1 })).rejects.toThrow('未通过核实')
  await ask(`${one}/verify`, { isTrue: true })
  await expect(ask(`${one}/verify`, { isTrue: false, reason: '模糊' })).rejects.toThrow('已核实')
  await ask(`${one}/ispush`, { pushStatus: 2 })
  // Withholding (2) is as final as publishing (1).
  await expect(ask(`${one}/ispush`, { pushStatus: 1 })).rejects.toThrow('已决定')

  // The refusal for the missing reason must leave the snapshot waiting, or the next call would
  // fail as already verified.
  await expect(ask(`${other}/verify`, { isTrue: false })).rejects.toThrow('原因')
  await ask(`${other}/verify`, { isTrue: false, reason: '模糊' })
  await expect(ask(`${other}/ispush`, { pushStatus: 1 })).rejects.toThrow('未通过核实')
})
