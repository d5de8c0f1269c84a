import { getMinyi } from '@/api/opinion'
import { readOn } from '@/api/records'
import { State } from '../task/rules'
import { mayBeRated } from './rules'

/** All that the party member has still to rate. The server can narrow the list by stage only. */
export async function opinionsAwaitingRating() {
  const ask = (page?: number) => getMinyi({ pageSize: 1000000, taskStatus: State.done, page })
  const { data } = await readOn(await ask(), ask)
  return data.filter(mayBeRated)
}
