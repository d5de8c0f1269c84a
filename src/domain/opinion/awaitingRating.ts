import { getMinyi } from '@/api/opinion'
import { State } from '../task/rules'
import { mayBeRated } from './rules'

/** All that the party member has still to rate. The server can narrow the list by stage only. */
export async function opinionsAwaitingRating() {
  const { data } = await getMinyi({ pageSize: 1000000, taskStatus: State.done })
  return data.filter(mayBeRated)
}
