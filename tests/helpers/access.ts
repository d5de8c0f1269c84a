import { phoneOf, type App } from '../app'

/** The administrator of edition 2 lets the grid member see identity numbers for an hour, or no longer. */
export async function grantAccess({ page }: App, isGranted: boolean) {
  let Token = ''
  const ask = async (method: string, path: string, data?: object) =>
    (await page.request.fetch(`/api${path}`, { method, data, headers: { Token } })).text()
  Token = await ask('GET', '/public/token')
  const phone = phoneOf('AdminMember')
  await ask('POST', '/public/msgcaptcha', { PhoneNumbers: phone })
  await ask('POST', '/public/phonelogin', { phoneNumber: phone, msgcaptcha: '123456' })
  const grants = JSON.parse(await ask('GET', '/qingchuan/gridmemberpermissions')) as { data: { gridMemberId: number }[] }
  const ids = grants.data.map(one => one.gridMemberId)
  await ask('PATCH', `/qingchuan/gridmemberpermissions/${isGranted ? 'authorization' : 'ban'}`, { ids, accessTime: 1 })
}
