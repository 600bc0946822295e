// How long chats open, and how much of them is drawn while an answer grows.
import { chromium } from '@playwright/test';
import { controlOf } from '@ruvo/local-service/control-client';
import type { Bench } from '../../../scripts/bench-types';
import { ensureChromium } from '../../../scripts/lib/chromium.mjs';
import { noteRedraws, takeRedraws } from '../redrawn-turns';
import { serveBuild } from '../serve-build';
import { signIn } from '../sign-in';

const SHORT = 20;
const LONG = 2000;
const GROWING = 40;
/** This one gets cards. */
const CARDS = { turns: 2, cards: 30 };

const app = await serveBuild('web');
const control = controlOf(app);
for (const turns of [SHORT, LONG, GROWING]) await control.longChat(turns);
await addCards(await control.longChat(CARDS.turns));

async function addCards({ sessionId }: { sessionId: string }) {
  await control.speed(1000);
  for (let added = 0; added < CARDS.cards; ) {
    // Refused while the run before goes on.
    const run = await control.startRun(sessionId, 'Book a table').catch(() => null);
    if (run) added += 1;
    else await new Promise((resolve) => setTimeout(resolve, 20));
  }
  await control.speed(1);
}

const browser = await chromium.launch({ executablePath: ensureChromium() });
process.on('exit', () => void browser.close());
const phone = await browser.newContext({ viewport: { width: 390, height: 844 } });
await noteRedraws(phone);
const page = await phone.newPage();
await signIn(page, app);
// The home screen shows only the latest.
await page.goto(`${app}/sessions`);
const chat = (turns: number) => page.getByRole('link', { name: `${turns} turns` });

/** Opens a chat of which the phone has kept nothing, until its last answer stands on the screen, and goes back. */
async function open(turns: number) {
  await chat(turns).evaluate(
    async (link: HTMLElement, answer) => {
      for (const key of Object.keys(localStorage)) if (key.includes('msgs')) localStorage.removeItem(key);
      const isShown = () =>
        [...document.querySelectorAll('[dir=auto]')].some((text) => {
          const { top } = text.getBoundingClientRect();
          const isInView = top > 0 && top < innerHeight;
          return isInView && text.textContent?.startsWith(answer) && !text.closest('[role=link]');
        });
      link.click();
      while (!isShown()) await new Promise(requestAnimationFrame);
      history.back();
      while (!link.checkVisibility()) await new Promise(requestAnimationFrame);
    },
    `Answer ${turns / 2}.`,
  );
}

/** The most turns that were drawn at once while an answer grew. */
async function drawnAtOnce(turns: number) {
  await chat(turns).click();
  await page.getByRole('textbox', { name: 'Message' }).fill('Please write a long answer');
  await page.getByRole('button', { name: 'Send', exact: true }).click();
  await page.getByText('Here is a plan').waitFor();
  await takeRedraws(page);
  await page.waitForTimeout(2000);
  const updates = await takeRedraws(page);
  await page.goBack();
  return Math.max(...updates.map((turns) => turns.length));
}

for (const [turns, where] of [
  [GROWING, 'a growing answer'],
  [CARDS.turns, `one in a chat with ${CARDS.cards} cards`],
] as const) {
  const drawn = await drawnAtOnce(turns);
  console.log(`${drawn === 1 ? '✓' : '✗'} ${drawn} turn (at most 1) is drawn for an event of ${where}`);
  if (drawn !== 1) process.exitCode = 1;
}

export const benches: Bench[] = [
  {
    name: 'a chat of 2,000 turns opens at its end, against one of 20',
    limit: 2,
    baseline: () => open(SHORT),
    run: () => open(LONG),
  },
];
