import type { People } from '../../records/people'
import type { Visit, Work } from '../../records/work'
import { newestFirst, photosOf } from '../../seed/desk'
import type { Staff } from '../../seed/staff'
import { idsAfter } from '../../server/ids'
import { daysAgo, today } from '../../server/time'
import type { Logs, ResidentLog } from './logs'

type Seeded = Staff & People & Work

/** So many days ago, but not before this month began. */
const lately = (days: number) => daysAgo(Math.min(days, Number(today().slice(8)) - 1))

/** Visits of every kind for the first party member, and the first grid member's logs on residents. */
export function seedLogs(place: Seeded): Logs & Pick<Work, 'visits'> {
  const nextId = idsAfter(place.grids[0]!.id * 1000)
  return {
    visits: newestFirst('periodOfTime', [...place.visits, ...visitsOfThisMonth(place, nextId)]),
    residentLogs: residentLogs(place, nextId),
  }
}

/** Only to households that had a visit already: what is open stays open. */
function visitsOfThisMonth({ partyMembers, visits }: Seeded, nextId: () => number): Visit[] {
  const [first, second] = visits.filter(one => one.userId === partyMembers[0]!.userId) as [Visit, Visit]
  const again = (visit: Visit, days: number, photos: number, changes: Partial<Visit>): Visit => {
    const id = nextId()
    return { ...visit, id, periodOfTime: lately(days), visitImagePath: photosOf(`visit-${id}`, photos), reply: null, ...changes }
  }
  return [
    again(first, 1, 4, { visitWay: 5, visitContent: '陪老人检查了燃气灶、热水器、插座和烟雾报警器' }),
    again(first, 3, 1, { residentsId: -1, name: undefined, visitWay: 6, visitContent: '社区活动/会议' }),
    again(second, 6, 1, { visitWay: 4, visitContent: '视频了解家中近况', isTrue: false, reply: '住户反映当天没有接到联系' }),
  ]
}

const notes = ['查看独居老人用电情况，一切正常', '告知养老金资格认证的办法', '了解租户变动，已更新登记', '提醒清理楼道堆放的纸箱']

/** The grid's first household has three logs, its second eleven, the others none. */
function residentLogs({ gridMembers, households }: Seeded, nextId: () => number): ResidentLog[] {
  const { userId, gridId } = gridMembers[0]!
  const own = households.filter(one => one.gridId === gridId)
  return [3, 11].flatMap((count, position) => Array.from({ length: count }, (_, i): ResidentLog => {
    const id = nextId()
    const { id: residentsId, members: [head] } = own[position]!
    return {
      id,
      userId,
      residentsId,
      visitName: head!.name,
      visitAddress: head!.address ?? '',
      visitDate: daysAgo(2 + i * 9),
      content: notes[i % notes.length]!,
      visitPicture: photosOf(`visit-${id}`, 1 + i % 3),
    }
  }))
}
