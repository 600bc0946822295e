// What it takes to show the next words of an answer that is already long.
import { chromium, type Page } from '@playwright/test';
import type { Bench } from '../../../scripts/bench-types';
import { ensureChromium } from '../../../scripts/lib/chromium.mjs';
import { serveBuild } from '../serve-build';

/**
 * Close to 390 characters, so 200 of them make more than 75,000. The text must reach beyond 50,000
 * and what the frames add, or slices would stop growing and the bench would measure nothing.
 */
const PART = `## A heading

Some ordinary words with **bold** ones and a [link](https://example.com), with \`code\` and a formula such as $x^2$, and then more of them, as they come in answers.

- **First** an item with words that take up a line or two on a phone
- **Then** another item with words that take up a line or two on a phone

| Month | Sow |
| --- | --- |
| April | Radishes |
| May | Beans |

`;
/**
 * With 84 characters a row, 1,100 rows make about 92,000, enough for the table that starts at
 * 75,000.
 */
const ROW = '| **April** | Radishes and the first of the beans | [How to](https://example.com) |\n';
const ANSWERS = {
  ordinary: PART.repeat(200),
  table: `| Month | Sow | More |\n| --- | --- | --- |\n${ROW.repeat(1100)}`,
};
/**
 * One run thus adds 20 times 8, or 160 characters: from 1,000 to 1,160, or from 50,000 to 50,160.
 */
const FRAMES = 20;
const CHARACTERS_PER_FRAME = 8;

const browser = await chromium.launch({ executablePath: ensureChromium() });
process.on('exit', () => void browser.close());
const gallery = await serveBuild('gallery');

async function openPage(answer: string) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  // Set before the page's own scripts run. The whole text lies in the page from then on, so only
  // lengths have to be sent while time is taken.
  await page.addInitScript(`globalThis.answer = ${JSON.stringify(answer)}`);
  await page.goto(`${gallery}/arriving`);
  await page.getByRole('button', { name: 'Write' }).waitFor();
  return page;
}

declare const answer: string;

/** Shows the answer up to each of these lengths, every time as far as the browser knows where everything stands. */
const show = (page: Page, lengths: number[]) =>
  page.evaluate(async (lengths) => {
    for (const length of lengths) {
      dispatchEvent(new CustomEvent('input', { detail: answer.slice(0, length) }));
      // After what is typed, React draws before anything else happens.
      await null;
      // Asking for a position makes the browser work out styles and layout now, so that their cost
      // falls within the run.
      document.body.getBoundingClientRect();
    }
  }, lengths);

async function arrivingAt(start: number, answer = ANSWERS.ordinary) {
  const page = await openPage(answer);
  await show(page, [start]);
  // Hundreds of new blocks fade in and are measured.
  await page.waitForTimeout(2000);
  // Kept from one call of frames to the next. Without a reset, the text would go on growing and
  // later runs would work on a longer answer.
  let length = start;
  return {
    reset: () => show(page, [(length = start)]),
    frames: () =>
      show(
        page,
        Array.from({ length: FRAMES }, () => (length += CHARACTERS_PER_FRAME)),
      ),
  };
}

/**
 * One after the other, so that the second page is only opened once the first has settled.
 */
const [short, long] = [await arrivingAt(1000), await arrivingAt(50_000)];
const [shortTable, longTable] = [
  await arrivingAt(1000, ANSWERS.table),
  await arrivingAt(75_000, ANSWERS.table),
];

export const benches: Bench[] = [
  {
    name: 'the next words of an answer of 50,000 characters on screen, to those at its 1,000th',
    limit: 2,
    baseline: short.frames,
    run: long.frames,
    reset: () => Promise.all([short.reset(), long.reset()]),
  },
  {
    name: 'the next words of a table of 75,000 characters on screen, to those at its 1,000th',
    limit: 2,
    baseline: shortTable.frames,
    run: longTable.frames,
    reset: () => Promise.all([shortTable.reset(), longTable.reset()]),
  },
];
