import type { Page } from '@playwright/test';
import { expect, signIn, test } from './app';

/** How much more than this has moved under somebody's eyes is a jump: the browsers' own measure. */
const MOST = 0.1;

/** Answers come one after the other, as from far away: what arrives late shows whether there was room for it. */
const slowDown = (page: Page) => {
  let asked = 0;
  return page.route(/\/v1\//, async (route) => {
    asked += 1;
    await new Promise((resolve) => setTimeout(resolve, 150 + 90 * (asked % 6)));
    // The page may have gone on meanwhile.
    await route.continue().catch(() => {});
  });
};

/** What has moved since the page was opened, by how much, and what it was. */
const shifts = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<{ sum: number; moved: string[] }>((resolve) => {
        new PerformanceObserver((list) => {
          const entries = list.getEntries() as unknown as {
            value: number;
            hadRecentInput: boolean;
            sources: { node: Node | null }[];
          }[];
          const own = entries.filter(({ hadRecentInput }) => !hadRecentInput);
          resolve({
            sum: own.reduce((sum, { value }) => sum + value, 0),
            moved: own.flatMap(({ value, sources }) =>
              sources.map(({ node }) => `${value.toFixed(3)} ${node?.textContent?.slice(0, 40)}`),
            ),
          });
        }).observe({ type: 'layout-shift', buffered: true });
        // It is told of nothing while nothing has moved.
        setTimeout(() => resolve({ sum: 0, moved: [] }), 500);
      }),
  );

test('what loads pushes nothing away', async ({ page, control }) => {
  test.slow();
  const { sessionId } = await control.longChat(4);
  await signIn(page);
  await slowDown(page);
  const screens = {
    Home: '/',
    Chats: '/sessions',
    'a chat': `/session/${sessionId}`,
    'a new chat': '/session/new',
    Calendar: '/calendar',
    Inbox: '/inbox',
    Work: '/work',
    Connections: '/connections',
    'What Ruvo knows': '/knows',
    Settings: '/settings',
  };
  for (const [name, path] of Object.entries(screens)) {
    await page.goto(path);
    await page.waitForLoadState('networkidle');
    const { sum, moved } = await shifts(page);
    expect.soft(sum, `${name}: ${moved.join(', ')}`).toBeLessThan(MOST);
  }
});
