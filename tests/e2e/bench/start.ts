// How long the app takes from a cold start to a signed-in person's chats, against the emptiest app of its framework.
import { type BrowserContext, chromium } from '@playwright/test';
import { ensureChromium } from '../../../scripts/lib/chromium.mjs';
import { serveBuild } from '../serve-build';
import { signIn } from '../sign-in';

const [app, blank] = [await serveBuild('web'), await serveBuild('blank')];
const browser = await chromium.launch({ executablePath: ensureChromium() });
process.on('exit', () => void browser.close());
const phone = await browser.newContext({ viewport: { width: 390, height: 844 } });

const first = await phone.newPage();
await signIn(first, app);
const chat = 'Lecture videos';
await first.getByText(chat).first().waitFor();
await first.waitForTimeout(1000);
await first.close();

/** Looks for the text in every frame: a locator looks more and more seldom, in the end twice a second. */
async function start(context: BrowserContext, url: string, text: string) {
  const page = await context.newPage();
  await page.goto(url, { waitUntil: 'commit' });
  await page.waitForFunction((text) => document.body?.textContent?.includes(text), text);
  await page.close();
}

export const benches = [
  {
    name: 'a cold start to the chats, against an empty app that shows a word',
    limit: 2,
    baseline: () => start(phone, blank, 'Chats'),
    run: () => start(phone, app, chat),
  },
];
