// How long the app takes to its first picture, against the emptiest app of its framework: on a first visit, and when
// somebody who is signed in comes back to their chats.
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type BrowserContext, chromium, type Page } from '@playwright/test';
import { ensureChromium } from '../../../scripts/lib/chromium.mjs';
import { serveBuild } from '../serve-build';
import { signIn } from '../sign-in';

const [app, blank] = [await serveBuild('web'), await serveBuild('blank')];
const executablePath = ensureChromium();
const viewport = { width: 390, height: 844 };

/** Looks for the text in every frame: a locator looks more and more seldom, in the end twice a second. */
async function open(page: Page, url: string, text: string) {
  await page.goto(url, { waitUntil: 'commit' });
  await page.waitForFunction((text) => document.body?.textContent?.includes(text), text);
}

/** Of a phone: 10 Mbit/s, and 60 ms to the server and back. */
const NETWORK = { offline: false, latency: 60, downloadThroughput: 1_250_000, uploadThroughput: 1_250_000 };

const browser = await chromium.launch({ executablePath });

/** A browser that knows nothing of the app. */
async function newStranger(): Promise<Page> {
  const page = await browser.newPage({ viewport });
  await (await page.context().newCDPSession(page)).send('Network.emulateNetworkConditions', NETWORK);
  return page;
}

/** Two that wait for their first visit, since making them takes time. */
let strangers: Page[] = [];
async function inviteStrangers() {
  await Promise.all(browser.contexts().map((context) => context.close()));
  strangers = [await newStranger(), await newStranger()];
}

const firstVisit = async (url: string, text: string) =>
  open(strangers.pop() ?? (await newStranger()), url, text);

// Only a profile that is kept has the scripts as compiled code, from the third start on.
const profile = mkdtempSync(join(tmpdir(), 'ruvo-bench-'));
const phone = await chromium.launchPersistentContext(profile, { executablePath, viewport });
process.on('exit', () => {
  void browser.close();
  void phone.close();
  rmSync(profile, { recursive: true, force: true, maxRetries: 5 });
});

async function start(context: BrowserContext, url: string, text: string) {
  const page = await context.newPage();
  await open(page, url, text);
  await page.close();
}

const first = await phone.newPage();
await signIn(first, app);
const chat = 'Lecture videos';
await first.getByText(chat).first().waitFor();
await first.waitForTimeout(1000);
await first.close();
for (let visit = 0; visit < 3; visit++) {
  await start(phone, app, chat);
  await start(phone, blank, 'Chats');
}

export const benches = [
  {
    name: "a first visit on a phone's network, against an empty app that shows a word",
    limit: 2,
    reset: inviteStrangers,
    baseline: () => firstVisit(blank, 'Chats'),
    run: () => firstVisit(app, 'Sign in'),
  },
  {
    name: 'a start to the chats, against an empty app that shows a word',
    limit: 2,
    baseline: () => start(phone, blank, 'Chats'),
    run: () => start(phone, app, chat),
  },
];
