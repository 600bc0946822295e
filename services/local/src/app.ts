import type { HttpBindings } from '@hono/node-server';
import type { Context, Hono, MiddlewareHandler } from 'hono';
import type { Account, Device } from './world';

/** Set by the sign-in guard, so all routes behind it know who asks. */
interface Env {
  Bindings: HttpBindings;
  Variables: { account: Account; device: Device };
}

export type App = Hono<Env>;
export type Middleware = MiddlewareHandler<Env>;
/** One request and the answer to it. */
export type Call = Context<Env>;
