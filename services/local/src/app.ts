import type { HttpBindings } from '@hono/node-server';
import type { Context, Hono, MiddlewareHandler } from 'hono';
import type { Account, Device } from './world';

/** Who asks is known behind the sign-in guard, so everywhere but in the sign-in itself. */
interface Env {
  Bindings: HttpBindings;
  Variables: { account: Account; device: Device };
}

export type App = Hono<Env>;
export type Middleware = MiddlewareHandler<Env>;
/** One request and the answer to it. */
export type Call = Context<Env>;
