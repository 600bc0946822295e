/*
 * Checks that a chat keeps its reader's place, when it takes them to the end or to a question, and
 * what it announces to screen readers. Before each test the window is made small, so that chats
 * overflow, and the user is signed in. `control.longChat` supplies a chat with a history, and
 * `control.speed` sets the pace of answers: a low value holds one open while the test scrolls or
 * stops it, a high one lets it finish. Positions are compared as numbers, because being visible
 * wouldn't reveal a small jump.
 */
import type { Page } from '@playwright/test';
import { expect, send, signIn, test } from './app';
import { lookAt } from './look-at';
import { watchPlaces } from './painted-places';

const jump = (page: Page) => page.getByRole('button', { name: 'Jump to latest' });

test.beforeEach(async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 600 });
  await signIn(page);
});

test('who reads higher up stays there to the pixel while an answer grows, and finds back to its end', async ({
  page,
}) => {
  await page.goto('/session/new');
  await send(page, 'Please write a long answer');
  const reply = page.getByText('Here is a plan');
  await expect(page.getByText('When to do what')).toBeVisible();

  // The wheel acts on what lies under the pointer, so the pointer has to be over the chat first.
  await page.mouse.move(200, 300);
  await page.mouse.wheel(0, -100);
  await expect(jump(page)).toBeVisible();
  const places = await watchPlaces(reply);
  await page.waitForTimeout(1500);
  // The answer goes on growing for this second and a half. A single recorded place means that the
  // text being read never moved.
  expect(await places()).toHaveLength(1);

  await jump(page).click();
  await expect(jump(page)).toHaveCount(0);
  await expect(page.getByText('three weeks later')).toBeInViewport();
});

test('a long chat opens at its end, older turns come without a jump, and a new message leads back to the end', async ({
  page,
  control,
}) => {
  // Questions and answers both count as messages, so 2000 of them end with "Answer 1000.", just as
  // 40 end with "Answer 20."
  const { sessionId } = await control.longChat(2000);
  await control.speed(1000);
  await page.goto(`/session/${sessionId}`);
  await expect(page.getByText('Answer 1000.')).toBeInViewport();

  await page.mouse.move(200, 300);
  for (let turn = 0; turn < 20; turn++) {
    const shown = page.getByText(/^Question \d+$/).filter({ visible: true });
    // A handle stays with this one element. A locator would be resolved again and find another
    // first question as soon as older turns are put above it.
    const mark = await shown.first().elementHandle();
    const before = (await mark?.boundingBox())?.y ?? 0;
    await page.mouse.wheel(0, -150);
    // Scrolling up by 150 moves the marked question down by as much, say from 80 to 230. Turns
    // loaded above without correction would add their height to that, and an element taken out of
    // the page would have no box to measure.
    await expect.poll(async () => Math.round(((await mark?.boundingBox())?.y ?? 0) - before)).toBe(150);
  }

  await send(page, 'One more thing');
  await expect(page.getByText('Got it: “One more thing”')).toBeInViewport();
});

test('a switch between light and dark takes nobody from what they read', async ({ page, control }) => {
  const { sessionId } = await control.longChat(40);
  await page.goto(`/session/${sessionId}`);
  await expect(page.getByText('Answer 20.')).toBeInViewport();
  await page.mouse.move(200, 300);
  await page.mouse.wheel(0, -1500);
  const read = page.getByText('Answer 15.');
  await expect(read).toBeInViewport();
  // Once it stands still.
  await read.hover();
  // Takes colour and position in one go, so that both belong to the same moment.
  const look = () =>
    read.evaluate((element) => [getComputedStyle(element).color, element.getBoundingClientRect().top]);
  const [light, top] = await look();
  await page.emulateMedia({ colorScheme: 'dark' });
  // Polls until the colour has changed while the top is still the same number. The colour alone
  // would also pass if the text had moved.
  await expect.poll(look).toEqual([expect.not.stringContaining(`${light}`), top]);
});

test('who asks for an answer once more, from a little above the end, is taken to it', async ({
  page,
  control,
}) => {
  const { sessionId } = await control.longChat(40);
  await control.speed(1000);
  await page.goto(`/session/${sessionId}`);
  const retry = page.getByRole('button', { name: 'Retry' });
  await expect(retry).toBeInViewport();
  await page.mouse.move(200, 300);
  // Just 30 pixels: off the end, but with the Retry button still within reach.
  await page.mouse.wheel(0, -30);
  await retry.click();
  await expect(page.getByText('Got it: “Question 20”')).toBeInViewport();
});

test('a question that comes is shown to who reads higher up', async ({ page, control }) => {
  const { sessionId } = await control.longChat(40);
  await page.goto(`/session/${sessionId}`);
  await expect(page.getByText('Answer 20.')).toBeInViewport();
  // They have left another one for later.
  await control.speed(1000);
  await send(page, 'Buy tickets');
  await lookAt(page.getByRole('button', { name: 'Decline' }));
  // Slow enough that the answer is still at "Thinking…" while the reader scrolls away. The
  // question must not come before they are higher up.
  await control.speed(0.2);
  await send(page, 'Clean up, but ask me first');
  await expect(page.getByText('Thinking…').first()).toBeVisible();
  await page.mouse.move(200, 300);
  await page.mouse.wheel(0, -1000);
  await expect(jump(page)).toBeVisible();

  // Now the run hurries on to its question, which has to come into view without a click on "Jump
  // to latest".
  await control.speed(1000);
  await expect(page.getByRole('button', { name: 'Deny' })).toBeInViewport();
});

test('a finished answer is spoken once, with whose it is, and so is a stop', async ({ page, control }) => {
  // Runs in a new document before the page's own scripts, so the replacement is in place from the
  // first announcement on. It collects texts in an array on the window, which starts empty again
  // with the next full load.
  await page.addInitScript(() => {
    const spoken: string[] = [];
    Object.assign(window, { spoken });
    Object.assign(Document.prototype, { ariaNotify: (text: string) => spoken.push(text) });
  });
  await control.speed(1000);
  await page.goto('/session/new');
  await send(page, 'Hello');
  await expect(page.getByRole('button', { name: 'Copy answer' })).toBeVisible();
  const spoken = () => page.evaluate(() => (window as unknown as { spoken: string[] }).spoken);
  // The whole list is compared, so a second announcement of the same answer would show up here or
  // in the comparison at the end.
  await expect.poll(spoken).toEqual([expect.stringMatching(/^Ruvo\. Got it: “Hello”/)]);
  await expect(page.getByRole('heading', { level: 2 })).toHaveText(['You', 'Ruvo']);
  // Keeps the second answer unfinished, or there might be no Stop button left to press.
  await control.speed(0.1);
  await send(page, 'Hello again');
  await page.getByRole('button', { name: 'Stop', exact: true }).click();
  await expect.poll(spoken).toEqual([expect.anything(), 'Stopped']);
});

test('a question that waits stands in its place as soon as its chat shows it', async ({ page, control }) => {
  // Nobody scrolls here.
  await page.setViewportSize({ width: 390, height: 1000 });
  const { sessionId } = await control.longChat(2);
  await control.speed(1000);
  await control.startRun(sessionId, 'Clean up, but ask me first');
  // What the run has said comes late.
  await control.fault({ on: `/${sessionId}/stream `, kind: 'delay', ms: 500 });
  await page.goto(`/session/${sessionId}`);
  const deny = page.getByRole('button', { name: 'Deny' });
  await deny.waitFor();
  // Watching starts as soon as the button is there. The second that follows is twice the stream's
  // delay of 500 ms, so the late text arrives while its place is being recorded, and pushing the
  // button down would give a second place.
  const places = await watchPlaces(deny);
  await page.waitForTimeout(1000);
  expect(await places()).toHaveLength(1);
});
