import type { Point } from '@/api/collection'
import { http } from '@/platform/http'
import { addressService } from '@/settings'

interface AddressAnswer {
  result?: { address?: string; formatted_addresses?: { recommend?: string } }
}

/** Empty where a place has no address, or nobody can be asked. The service isn't the community's, and gets no token. */
export async function getAddress({ latitude, longitude }: Point): Promise<string> {
  if (!addressService) return ''
  const answer = await http.send<AddressAnswer | null>({ url: addressService.replace('{point}', `${latitude},${longitude}`) })
  const { address, formatted_addresses } = answer.data?.result ?? {}
  if (answer.statusCode !== 200 || typeof address !== 'string') throw answer
  return address + (formatted_addresses?.recommend ?? '')
}
