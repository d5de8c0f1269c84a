import { Hono } from 'hono'
import { html, raw } from 'hono/html'
import civora from '../../package.json' with { type: 'json' }
import { printedCodes } from '../seed/codes'
import { communityConfig } from '../seed/communities'
import type { Env } from '../server/frame'
import { qrCode } from './pictures'
import { agreement, office, privacy, type Text } from './texts'

const originOf = (url: string) => new URL(url).origin

const page = ({ title, body }: Text) => html`<!doctype html>
<html lang="zh-CN">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<style>
  body { margin: 0 auto; max-width: 640px; padding: 20px; color: #2b3a42; background: #fff; font: 16px/1.8 system-ui, sans-serif }
  h1 { font-size: 22px } h2 { font-size: 17px; margin: 24px 0 4px } p { margin: 8px 0 }
  a { display: block; margin: 12px 0; padding: 14px 16px; border-radius: 12px; background: #eaf1ff; color: #2b6f8e; text-decoration: none }
</style>
<h1>${title}</h1>
${raw(body)}
</html>`

/** What a server for files gives out: settings of the app, and pages that it shows as they are. */
export const files = new Hono<Env>()
  .get('/shequ.json', c => c.json(communityConfig(originOf(c.req.url))))
  .get('/shequdev.json', c => c.json(communityConfig(originOf(c.req.url))))
  // The version is the app's own: the question whether to update has no way out but to update.
  .get('/appUpdateConfig.json', c => c.json({
    version: civora.version,
    updateContent: '优化使用体验',
    update: 3,
    wgtUrl: '',
    appUrl: '',
    appStore: '',
    allowRegister: true,
    allowLogout: true,
  }))
  .get('/agreement.html', c => c.html(page(agreement)))
  .get('/shequ.html', c => c.html(page(privacy)))
  // What secretaries and administrators find on paper, to be scanned from a second screen.
  .get('/codes.html', c => c.html(page({
    title: '打印的二维码',
    body: printedCodes.map(({ name, text }) => `<h2>${name}</h2>${qrCode(text)}`).join(''),
  })))
  .get('/jiedao/:name?', c => c.html(page(office[c.req.param('name') ?? ''] ?? office['']!)))
