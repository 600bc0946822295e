// Lets tests make requests go wrong. A fault applies to the requests that it names, and no feature knows of it.

import { once } from 'node:events';
import { setImmediate, setTimeout } from 'node:timers/promises';
import type { Next } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import { z } from 'zod';
import type { Call, Middleware } from './app';
import { ownState } from './own-state';
import type { World } from './world';

const AnyFault = z.object({
  /**
   * Which requests go wrong: those whose "METHOD /path ", such as "POST /v1/auth/login ", contains this text. With the space,
   * no longer path does.
   */
  on: z.string().min(1),
  /** How many requests go wrong. */
  times: z.int().min(1).default(1),
});

export const Fault = z.discriminatedUnion('kind', [
  AnyFault.extend({
    kind: z.literal('answer'),
    status: z.int().min(200).max(599),
    /** The work is done first: only its answer is another one, as from a gateway that has waited for too long. */
    isDone: z.boolean().optional(),
    body: z.unknown().optional(),
    headers: z.record(z.string(), z.string()).optional(),
  }),
  AnyFault.extend({ kind: z.literal('delay'), ms: z.number().min(0) }),
  /** The request arrives, and no answer ever comes. */
  AnyFault.extend({ kind: z.literal('silence') }),
  /**
   * The answer breaks off. An event stream does so after that many events: "torn" in the middle of the next one,
   * "closed" politely, "interrupted" with the event that asks for a new connection; or it stays open and goes
   * "silent". Any other answer counts as one event: torn after 0, it is lost though everything was done.
   */
  AnyFault.extend({
    kind: z.literal('cut'),
    after: z.int().min(0),
    how: z.enum(['torn', 'closed', 'interrupted', 'silent']),
  }),
]);
export type Fault = z.infer<typeof Fault>;
type Cut = Extract<Fault, { kind: 'cut' }>;

export const faultsOf = ownState((_world: World): Fault[] => []);

export const faulty =
  (world: World): Middleware =>
  async (c, next) => {
    const answer = await passOn(c, next, takeFault(faultsOf(world), `${c.req.method} ${c.req.path} `));
    if (answer) c.res = answer;
  };

/** Answers the request, with whatever the fault does to it. */
async function passOn(c: Call, next: Next, fault: Fault | undefined): Promise<Response | undefined> {
  switch (fault?.kind) {
    case 'answer':
      if (fault.isDone) await next();
      return c.json(fault.body ?? {}, fault.status as ContentfulStatusCode, fault.headers);
    case 'silence':
      await once(c.req.raw.signal, 'abort');
      return c.body(null);
    case 'delay':
      await setTimeout(fault.ms);
  }
  await next();
  if (fault?.kind !== 'cut' || !c.res.body) return;
  const answer = new Response(cutBody(c, c.res.body, fault), c.res);
  // Sends its head at once: a browser silently repeats a request to which nothing at all came back.
  answer.headers.set('transfer-encoding', 'chunked');
  return answer;
}

/** The fault that applies to the request, if any. It is used up after `times` requests. */
function takeFault(faults: Fault[], request: string): Fault | undefined {
  const fault = faults.find(({ on }) => request.includes(on));
  if (fault && --fault.times === 0) faults.splice(faults.indexOf(fault), 1);
  return fault;
}

/** Each chunk of an event stream is one event. */
function cutBody(c: Call, body: ReadableStream<Uint8Array>, { after, how }: Cut) {
  const events = body.getReader();
  let passed = 0;
  let torn = false;
  return new ReadableStream<Uint8Array>(
    {
      async pull(controller) {
        if (torn) {
          // The half event has to leave before the connection is cut.
          await setImmediate();
          c.env.incoming.socket.destroy();
          return;
        }
        if (passed === after && how !== 'torn') {
          if (how === 'silent') return new Promise(() => {});
          if (how === 'interrupted') controller.enqueue(INTERRUPTED);
          controller.close();
          return events.cancel();
        }
        const { done, value } = await events.read();
        if (done) return controller.close();
        torn = passed === after;
        passed++;
        controller.enqueue(torn ? value.subarray(0, value.length / 2) : value);
      },
      cancel: () => events.cancel(),
    },
    // Without a buffer each piece is read only when the one before has been sent.
    { highWaterMark: 0 },
  );
}

const INTERRUPTED = new TextEncoder().encode('event: stream.interrupted\ndata: {}\n\n');
