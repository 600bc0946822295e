// How long the app takes from a cold start to a signed-in person's chats, against the emptiest app of its framework.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { type BrowserContext, chromium } from '@playwright/test';
import { buildFolder, bundle } from '../../../scripts/lib/bundles.mjs';
import { ensureChromium } from '../../../scripts/lib/chromium.mjs';
import { root } from '../../../scripts/lib/setup.mjs';

/** Serves a build from a process of its own, so that its work doesn't count as the page's. */
async function serve(build: 'web' | 'blank') {
  const built = await bundle(build);
  if (built.code !== 0) throw new Error(built.output);
  const service = spawn(process.execPath, ['--import', 'tsx', 'services/local/src/main.ts'], {
    cwd: root,
    env: { ...process.env, PORT: '0', WEB: buildFolder(build) },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  process.on('exit', () => service.kill());
  const [greeting] = await once(service.stdout, 'data');
  const url = String(greeting).match(/http:\S+/)?.[0];
  if (!url) throw new Error('The service named no address.');
  return url;
}

const [app, blank] = [await serve('web'), await serve('blank')];
const browser = await chromium.launch({ executablePath: ensureChromium() });
process.on('exit', () => void browser.close());
const phone = await browser.newContext({ viewport: { width: 390, height: 844 } });

const first = await phone.newPage();
await first.goto(app);
await first.getByRole('textbox', { name: 'Email' }).fill('robin@example.com');
await first.getByLabel('Password', { exact: true }).fill('ruvo-at-home');
await first.getByRole('button', { name: 'Sign in', exact: true }).click();
const chat = 'A weekend in Lisbon';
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
