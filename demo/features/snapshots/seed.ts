/*
 * Builds the snapshots that the demo starts with, all for the first grid and newest first. Texts,
 * senders, picture counts and stages are picked by taking the index modulo the length of each
 * list, so the result is the same on every run apart from the dates.
 */
import type { People } from '../../records/people'
import { photo, photosOf } from '../../seed/desk'
import type { Staff } from '../../seed/staff'
import { daysAgo } from '../../server/time'
import { VERIFIED, type Snapshot, type Snapshots } from './snapshots'

const sights = [
  '傍晚的小区广场，孩子们在放风筝', '三栋门口的井盖松动了', '志愿者在帮老人搬东西', '南门的垃圾桶两天没有清运', '花坛里的月季开了',
  '电动车停在消防通道上', '新装的楼道扶手很结实',
]

/**
 * The states build on one another by spreading, so a later key overrides the one it inherits:
 * refused turns isTrue to false and adds the reason.
 */
const waiting = { taskStatus: 1, isTrue: null, pushStatus: 0 } as const
const undecided = { taskStatus: VERIFIED, isTrue: true, pushStatus: 0 } as const
const refused = { ...undecided, isTrue: false, reason: '画面模糊，看不出地点' } as const
const published = { ...undecided, pushStatus: 1 } as const
const withheld = { ...undecided, pushStatus: 2 } as const

/**
 * Repeats every seven snapshots, so of 18 the indexes 0, 1, 5, 7, 8, 12, 14 and 15 are still
 * waiting.
 */
const stages = [waiting, waiting, undecided, published, refused, waiting, withheld]

/** More than a page for the first grid. The newest has a film, the next a film and pictures. */
export function seedSnapshots({ grids, households }: Staff & People): Snapshots {
  const gridId = grids[0]!.id
  const homes = households.filter(one => one.gridId === gridId)
  return {
    snapshots: Array.from({ length: 18 }, (_, i): Snapshot => {
      // Grid 3 would get 300 to 317; the ids of different grids cannot meet while each has fewer
      // than 100.
      const id = gridId * 100 + i
      // The sender is the first member of a household, so the first grid needs at least one
      // household and none of them may be empty.
      const { name, tel = '', address = '' } = homes[i % homes.length]!.members[0]!
      return {
        id,
        gridId,
        time: daysAgo(1 + i),
        name,
        tel,
        address,
        describe: sights[i % sights.length]!,
        video: i < 2 ? `/files/civora/films/snapshot-${id}.mp4` : null,
        videoThumbnailImagePath: i < 2 ? photo(`snapshot-${id}`) : null,
        pictureImagePath: photosOf(`snapshot-${id}`, i % 6),
        ...stages[i % stages.length]!,
      }
    }),
  }
}
