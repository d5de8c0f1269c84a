/*
 * Keeps the codes that lead to party members, for grid members to write, staff to list and anybody
 * to look up by serial number. What is stored is only the account, phone, address and id; recordOf
 * adds the member's details and the serial number whenever a code is read. The newest code stands
 * first, and the numbering of new ones relies on that.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import type { QrCodeEntry, QrCodeRecord } from '../../../src/api/registers'
import { refuse, type Env } from '../../server/frame'
import { body, filled, whole } from '../../server/input'
import { pageOf } from '../../server/paging'
import { allow } from '../../server/roles'
import type { Place } from '../../world'

export type QrCode = QrCodeEntry & { id: number }

/**
 * Derived from the id and never stored: 42 gives DY000042. A lookup has to match the whole text.
 */
const serialNumberOf = ({ id }: QrCode) => `DY${String(id).padStart(6, '0')}`

/**
 * partyMemberId holds the userId of the account, not the id of the member's row. Reads use the
 * result; writes call this only for its refusal.
 */
function ownerOf(place: Place, { partyMemberId }: QrCodeEntry) {
  const member = place.partyMembers.find(one => one.userId === partyMemberId)
  if (!member) throw refuse('该党员不存在!', 404)
  return member
}

function recordOf(place: Place, code: QrCode): QrCodeRecord {
  // `tel` is the member's own number here, while `code.tel` is the one entered for the code; the
  // record carries both.
  const { gridName, gridMemberName, name, tel } = ownerOf(place, code)
  const serialNumber = serialNumberOf(code)
  return {
    id: code.id,
    serialNumber,
    gridName,
    gridMemberName,
    partyMemberName: name,
    partyMemberTel: tel,
    tel: code.tel,
    address: code.address,
    qrCodePicture: `/files/civora/codes/qr-${serialNumber}.svg`,
  }
}

const entry = z.object({ partyMemberId: whole, tel: filled('请填写电话！'), address: filled('请填写地址！') })

/** The QR codes of party members; all staff reads them. */
export const qrCodes = new Hono<Env>()
  .get('/qrcodeinfo/list', c => {
    const { place } = c.var
    const { Address = '' } = c.req.query()
    return c.json(pageOf(c, place.qrCodes.filter(one => one.address.includes(Address)).map(one => recordOf(place, one))))
  })

  .post('/qrcodeinfo', allow('GridMember'), body(entry), c => {
    const { place } = c.var
    const form = c.req.valid('json')
    ownerOf(place, form)
    // The first code has the highest id, so the next is one more: 7 gives 8, and an empty list
    // starts with 1.
    place.qrCodes.unshift({ ...form, id: (place.qrCodes[0]?.id ?? 0) + 1 })
    return c.json({})
  })

  .patch('/qrcodeinfo/:id', allow('GridMember'), body(entry), c => {
    const { place } = c.var
    const form = c.req.valid('json')
    const code = place.qrCodes.find(one => one.id === Number(c.req.param('id')))
    if (!code) throw refuse('该二维码不存在!', 404)
    ownerOf(place, form)
    // Changed in place, so id, position and serial number stay, and a printed code remains valid.
    Object.assign(code, form)
    return c.json({})
  })

/** Whoever scans a code may look it up, without a login. */
export const publicQrCodes = new Hono<Env>().get('/qrcodeinfo/serialnumber', c => {
  const { place } = c.var
  const code = place.qrCodes.find(one => serialNumberOf(one) === c.req.query('serialNumber'))
  // An unknown or missing number gives an empty object and no error.
  return c.json(code ? recordOf(place, code) : {})
})
