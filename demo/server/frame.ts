import { HTTPException } from 'hono/http-exception'
import type { DemoUser, Place, Session, World } from '../world'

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

export type Caller = Env['Variables']

/** Refuses a request in words that the app shows. */
export function refuse(message: string, status: 400 | 401 | 402 | 403 | 404 | 413 = 400) {
  return new HTTPException(status, { res: Response.json({ message }, { status }) })
}
