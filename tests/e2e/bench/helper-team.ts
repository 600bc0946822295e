// What a large team of helpers costs a chat in which somebody writes.
import { chromium, type Page } from '@playwright/test';
import { controlOf } from '@ruvo/local-service/control-client';
import type { Bench } from '../../../scripts/bench-types';
import { ensureChromium } from '../../../scripts/lib/chromium.mjs';
import { serveBuild } from '../serve-build';
import { signIn } from '../sign-in';

const KEYS = 200;

const app = await serveBuild('web');
const control = controlOf(app);
const browser = await chromium.launch({ executablePath: ensureChromium() });
process.on('exit', () => void browser.close());
const phone = await browser.newContext({ viewport: { width: 390, height: 844 } });

/**
 * Signing in on one page is enough, since pages of the same context share cookies and storage.
 */
const first = await phone.newPage();
await signIn(first, app);
await first.getByText('Lecture videos').first().waitFor();
await first.close();

/** Types letter by letter, and lets whatever else has to be done come between them. */
const type = (page: Page) =>
  page.evaluate(async (keys) => {
    // A message is a task of its own, so other waiting tasks can run between two letters. Awaiting
    // a settled promise would only let microtasks through, and the helpers' news would be held up
    // until the typing ends.
    const { port1, port2 } = new MessageChannel();
    for (let key = 0; key < keys; key++) {
      document.execCommand('insertText', false, 'a');
      await new Promise((resolve) => {
        port1.onmessage = resolve;
        port2.postMessage(null);
      });
      // Forces the layout after each letter, so that its cost is part of the run.
      document.body.getBoundingClientRect();
    }
  }, KEYS);

async function writeIn(chat: string) {
  const page = await phone.newPage();
  await page.goto(`${app}/session/${chat}`);
  const field = page.getByRole('textbox', { name: 'Message' });
  await field.fill('Well');
  return {
    page,
    // Brings the field back to the same short text, or each run would type into one that is 200
    // letters longer.
    reset: () => field.fill('Well'),
    // A page behind another one is drawn less, and so costs less.
    type: async () => {
      await page.bringToFront();
      await type(page);
    },
  };
}

/**
 * Both chats are equally long, so what differs between the two pages is the team.
 */
const [quiet, busy] = [await control.longChat(20), await control.longChat(20)];
const alone = await writeIn(quiet.sessionId);
const withTeam = await writeIn(busy.sessionId);

await control.speed(60);
await control.largeTeam(busy.sessionId);
await withTeam.page.getByText('Ten minutes have passed.').waitFor({ timeout: 120_000 });
// The speed goes back to 1 before anything is measured, and the wait after it lets the page
// settle.
await control.speed(1);
await withTeam.page.waitForTimeout(2000);

const resetBoth = () => Promise.all([alone.reset(), withTeam.reset()]);

async function endTeam() {
  const stop = withTeam.page.getByRole('button', { name: 'Stop all' });
  // Counting doesn't wait, so a later reset finds no button and returns at once.
  if ((await stop.count()) === 0) return;
  await withTeam.page.bringToFront();
  await stop.click();
  await stop.waitFor({ state: 'detached' });
}

export const benches: Bench[] = [
  {
    name: 'writing while 30 helpers have 50 pieces of news a second, and have had for ten minutes, to writing without them',
    limit: 1.25,
    baseline: alone.type,
    run: withTeam.type,
    reset: resetBoth,
  },
  {
    name: 'writing after they have ended, to writing without them',
    limit: 1.25,
    baseline: alone.type,
    run: withTeam.type,
    // Ends the team for good. This bench therefore has to come after the one that measures with
    // helpers at work.
    reset: async () => {
      await endTeam();
      await resetBoth();
    },
  },
];
