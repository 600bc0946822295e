/*
 * Lets the user watch and steer the assistant's browser. The stream repeatedly compares the
 * browser's `seq` with the last one it sent, and so picks up changes from any source: the
 * assistant's steps, the user's input, or a tab being released or closed. The other routes only
 * change the browser and answer briefly.
 */
import { setTimeout } from 'node:timers/promises';
import type { BrowserInput } from '@ruvo/protocol/computers/remote-browser';
import { streamSSE } from 'hono/streaming';
import { z } from 'zod';
import type { App, Call } from '../app';
import { readBody } from '../read-body';
import type { World } from '../world';
import { remoteBrowserOf } from './remote-browser';

const point = {
  x: z.number().min(0),
  y: z.number().min(0),
  w: z.number().positive(),
  h: z.number().positive(),
};
const inTab = z.object({ tab: z.string().min(1) });

const Input: z.ZodType<BrowserInput> = z.discriminatedUnion('type', [
  inTab.extend({ type: z.literal('click'), button: z.literal('left'), ...point }),
  inTab.extend({ type: z.literal('scroll'), dx: z.int(), dy: z.int(), ...point }),
  inTab.extend({ type: z.literal('key'), key: z.string().min(1) }),
  inTab.extend({ type: z.literal('text'), text: z.string().min(1) }),
]);

/** Ten pictures a second, whether or not anything moves. */
const FRAME_MS = 100;
/** How often a quiet stream shows that it is alive. */
const BEAT_MS = 15_000;

export function remoteBrowser(app: App, world: World) {
  const path = '/u/ostrel-cloud/browser';
  const browserIn = (c: Call) => remoteBrowserOf(c.var.account);

  app.get(`${path}/view`, (c) => c.json(browserIn(c).view));

  app.get(`${path}/stream`, (c) => {
    const browser = browserIn(c);
    // Read once, so watching a tab that opens later takes a new stream.
    const watched = (c.req.query('tabs') ?? '').split(',');
    return streamSSE(c, async (stream) => {
      const send = (event: string, body: object) => stream.writeSSE({ event, data: JSON.stringify(body) });
      // In server-sent events a line that starts with a colon is a comment, which clients ignore.
      const beat = setInterval(() => void stream.write(': alive\n\n'), BEAT_MS);
      // `seq` starts at 0, so −1 makes the first round send the view before any picture.
      for (let told = -1; !stream.aborted && !world.ended.aborted; await setTimeout(FRAME_MS)) {
        // Taken once per round: if the browser changes while `send` waits, `told` still holds the
        // number that was sent, and the next round sends the change.
        const { view } = browser;
        if (view.seq !== told) await send('view', view);
        told = view.seq;
        for (const frame of browser.film(watched)) await send('frame', frame);
      }
      clearInterval(beat);
    });
  });

  app.post(`${path}/input`, async (c) => {
    browserIn(c).take(await readBody(c, Input));
    return c.json({ ok: true });
  });

  app.post(`${path}/tabs/:tab/release`, (c) => {
    const browser = browserIn(c);
    browser.change(browser.tabNamed(c.req.param('tab')), { handoff: null });
    return c.json({ ok: true });
  });

  app.delete(`${path}/tabs/:tab`, (c) => {
    const browser = browserIn(c);
    // `tabNamed` throws for an unknown tab. That matters here, because `closeTab` would remove the
    // last tab if it got one that isn't in the list.
    browser.closeTab(browser.tabNamed(c.req.param('tab')));
    return c.json({ ok: true });
  });
}
