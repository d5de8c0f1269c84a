import type { MiddlewareHandler } from 'hono'
import { HTTPException } from 'hono/http-exception'
import type { DemoUser, Place, Session, World } from './world'

/** What every handler finds in `c.var`. */
export interface Env {
  Variables: {
    world: World
    /** The session of the token sent; a passing one when this server did not give the token out. */
    session: Session
    /** The logged-in user; not under `…/public`. */
    user: DemoUser
    /** The community whose prefix the path has. */
    place: Place
  }
}

/** Refuses a request in words that the app shows. */
export function refuse(message: string, status: 400 | 401 | 402 | 403 | 404 = 400) {
  return new HTTPException(status, { res: Response.json({ message }, { status }) })
}

/** Lets only logged-in users through. To the app, 402 means that its session has ended. */
export const staff: MiddlewareHandler<Env> = async (c, next) => {
  const user = c.var.world.users.find(one => one.id === c.var.session.userId)
  if (!user) throw refuse('登录已失效,请重新登录!', 402)
  c.set('user', user)
  await next()
}
