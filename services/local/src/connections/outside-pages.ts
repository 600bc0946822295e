// Stands in for the pages of all outside services: it says what it plays, and has a button for each way on. So anybody can see
// how the app takes a yes, a no, or nothing at all.

import { html } from 'hono/html';
import { z } from 'zod';
import type { App, Call } from '../app';
import { Refusal } from '../refusal';
import type { World } from '../world';
import { type Flow, flowNamed, type Page } from './flows';

export const outsidePage = (c: Call, { id }: Flow) => `${new URL(c.req.url).origin}/outside/${id}`;

/** Where a page sends the person back to: a browser says where it came from, the phone's app has links of its own. */
export function returnUrlTo(c: Call, place: 'connections' | 'shopify'): string {
  const origin = c.req.header('origin');
  return origin ? `${origin}/${place}` : `morvane://${place}`;
}

const Pressed = z.object({ choice: z.string(), code: z.string().optional() });

export function outsidePages(app: App, world: World) {
  app.get('/outside/:flow', (c) => c.html(draw(flowNamed(world, c.req.param('flow')).page)));

  app.post('/outside/:flow', async (c) => {
    const flow = flowNamed(world, c.req.param('flow'));
    const { choice, code } = Pressed.parse(await c.req.parseBody());
    const act = flow.page?.choices[choice];
    if (!act || flow.outcome.state !== 'connecting')
      throw new Refusal(409, 'conflict', 'This page is too old.');
    if (flow.page?.code && flow.page.code !== code)
      throw new Refusal(403, 'forbidden', 'That code is wrong.');
    act();
    return flow.returnUrl ? c.redirect(flow.returnUrl, 303) : c.html(draw(DONE));
  });
}

const DONE: Page = { says: 'That’s all. You can close this page.', choices: {} };

const draw = ({ says, code, choices }: Page = DONE) => html`<!doctype html>
  <html lang="en">
    <meta name="viewport" content="width=device-width" />
    <title>An outside service</title>
    <body style="font: 18px/1.5 system-ui; max-width: 24em; margin: 15vh auto; padding: 0 1em">
      <p>${says}</p>
      <form method="post">
        ${code ? html`<p><label>Code <input name="code" autocomplete="off" /></label></p>` : ''}
        ${Object.keys(choices).map((choice) => html`<p><button name="choice" value="${choice}">${choice}</button></p>`)}
      </form>
    </body>
  </html>`;
