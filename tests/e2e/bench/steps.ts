// What it takes to look at the steps of an answer that took hundreds.
import { chromium } from '@playwright/test';
import { controlOf } from '@ruvo/local-service/control-client';
import type { Bench } from '../../../scripts/bench-types';
import { ensureChromium } from '../../../scripts/lib/chromium.mjs';
import { serveBuild } from '../serve-build';
import { signIn } from '../sign-in';

const FEW = 20;
const MANY = 700;

const app = await serveBuild('web');
const control = controlOf(app);
const browser = await chromium.launch({ executablePath: ensureChromium() });
process.on('exit', () => void browser.close());
// What opens does so at once.
const phone = await browser.newContext({ viewport: { width: 390, height: 844 }, reducedMotion: 'reduce' });
const first = await phone.newPage();
await signIn(first, app);
await first.close();

async function unfoldingOf(steps: number) {
  // Both chats have two turns and differ in the number of steps, so the comparison is about
  // unfolding alone.
  const { sessionId } = await control.longChat(2, steps);
  const page = await phone.newPage();
  await page.goto(`${app}/session/${sessionId}`);
  const strip = page.getByRole('button', { name: `${steps} steps` });
  await strip.waitFor();
  return {
    /** Until the browser knows where everything stands. */
    unfold: () =>
      strip.evaluate(async (button: HTMLElement) => {
        // Clicked within the page, because Playwright's own click would add its checks and waiting
        // to the time.
        button.click();
        await null;
        // Reading a position forces the layout of all steps that were just drawn.
        document.body.getBoundingClientRect();
      }),
    fold: async () => {
      await page.bringToFront();
      // Clicks only when the strip is open. A reset before the first run would otherwise unfold
      // it, and the run would then measure folding.
      if ((await strip.getAttribute('aria-expanded')) === 'true') await strip.click();
      // The first step leaving the page tells that folding is done, so that none of it runs into
      // the next measurement.
      await page.getByRole('button', { name: 'Read 1.md' }).waitFor({ state: 'detached' });
    },
  };
}

const [few, many] = [await unfoldingOf(FEW), await unfoldingOf(MANY)];

export const benches: Bench[] = [
  {
    name: `unfolding ${MANY} steps, to unfolding ${FEW}`,
    limit: 3,
    baseline: few.unfold,
    run: many.unfold,
    reset: () => Promise.all([few.fold(), many.fold()]),
  },
];
