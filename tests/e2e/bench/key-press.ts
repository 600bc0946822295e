// What a key press costs while a message is written.
import { chromium, type Page } from '@playwright/test';
import { controlOf } from '@ruvo/local-service/control-client';
import type { Bench } from '../../../scripts/bench-types';
import { ensureChromium } from '../../../scripts/lib/chromium.mjs';
import { noteRedraws, takeRedraws } from '../redrawn-turns';
import { serveBuild } from '../serve-build';
import { signIn } from '../sign-in';

const KEYS = 20;

const app = await serveBuild('web');
const { sessionId } = await controlOf(app).longChat(2000);

const browser = await chromium.launch({ executablePath: ensureChromium() });
process.on('exit', () => void browser.close());
const phone = await browser.newContext({ viewport: { width: 390, height: 844 } });
// Has to come before the pages are opened, so that it covers them from their start.
await noteRedraws(phone);

/** Types every letter as far as the browser knows where everything stands. */
const type = (page: Page) =>
  page.evaluate(async (keys) => {
    for (let key = 0; key < keys; key++) {
      document.execCommand('insertText', false, 'a');
      // React draws what was typed before anything else happens.
      await null;
      // Makes the browser finish the layout for this letter before the next one is typed.
      document.body.getBoundingClientRect();
    }
  }, KEYS);

async function writeIn(chat: string) {
  const page = await phone.newPage();
  await page.goto(`${app}/session/${chat}`);
  const field = page.getByRole('textbox', { name: 'Message' });
  await field.fill('Well');
  // Lets what opening the chat set off come to rest, so that it isn't counted as the cost of a key
  // press.
  await page.waitForTimeout(2000);
  return { page, reset: () => field.fill('Well'), type: () => type(page) };
}

const first = await phone.newPage();
await signIn(first, app);
await first.close();
const [empty, long] = [await writeIn('new'), await writeIn(sessionId)];

// What was noted while the chat opened is taken away and dropped, so that only the typing below
// counts.
await takeRedraws(long.page);
await long.type();
/**
 * Counts different turns, not drawings: updates of [3] and [3, 5] give 2. Even one is too many,
 * because writing in the field changes no turn.
 */
const drawn = new Set((await takeRedraws(long.page)).flat()).size;
console.log(`${drawn === 0 ? '✓' : '✗'} ${drawn} turns (none allowed) are drawn for a key press`);
// Sets the exit code without ending the process, so the benches below can still run.
if (drawn > 0) process.exitCode = 1;

export const benches: Bench[] = [
  {
    name: 'a key press in a chat of 2,000 turns, to one in an empty chat',
    limit: 1.5,
    baseline: empty.type,
    run: long.type,
    reset: () => Promise.all([empty.reset(), long.reset()]),
  },
];
