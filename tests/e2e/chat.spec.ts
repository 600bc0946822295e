/*
 * Follows messages and replies through the trouble they can meet: pages that close, lost
 * connections, refusals, late ids and replies that are still growing. The pace of the local
 * service is the main lever. A test slows a reply down to act in the middle of it, and speeds it
 * up to reach the end. What the screen shows is then compared with control.messages(), so that a
 * message which looks sent, or is sent twice, is noticed. The Stop button serves throughout as the
 * sign that a run is still going on.
 */
import type { Page } from '@playwright/test';
import type { Control } from '@ruvo/local-service/control-client';
import { answer, expect, goToChats, isKept, send, signIn, test } from './app';
import { lookAt, pressCalmly, pressTwice } from './look-at';
import { swipe } from './swipe';

const field = (page: Page) => page.getByRole('textbox', { name: 'Message' });
const stop = (page: Page) => page.getByRole('button', { name: 'Stop' });

/** A message in the conversation. Headings are left out: the chat's title is the text of its first message. */
const message = (page: Page, text: string) =>
  page
    .getByText(text, { exact: true })
    .and(page.locator(':not(h1, [role=heading])'))
    .filter({ visible: true });

/** Opens a new chat by its address. */
const beginChat = (page: Page) => page.goto('/session/new');

/** Gets a reply that has begun and goes on slowly. */
async function beginReply(page: Page, control: Control) {
  // On a busy machine it would be over before anybody has seen it.
  await control.speed(0.3);
  await send(page, 'Please write a long answer');
  await expect(page.getByText('Here is a plan')).toBeVisible();
  // Slowed further only now that the first words are there, as waiting for them at this pace would
  // take longer.
  await control.speed(0.05);
}

test('a message is sent, and its reply can be watched as it comes', async ({ page, control }) => {
  await signIn(page);
  await beginChat(page);
  await beginReply(page, control);
  await expect(stop(page)).toBeVisible();
  // These words come late in the reply. Their absence here and presence below show that the text
  // arrives bit by bit.
  await expect(page.getByText('three weeks later')).toHaveCount(0);

  await control.speed(1000);
  await expect(page.getByText('three weeks later')).toBeVisible();
  await expect(stop(page)).toHaveCount(0);
  expect(await control.messages()).toHaveLength(1);
});

test('who goes back in a reply that still grows is left there', async ({ page, control }) => {
  // The window is small so that the reply soon outgrows it and the chat has to scroll.
  await page.setViewportSize({ width: 320, height: 480 });
  await signIn(page);
  await beginChat(page);
  await beginReply(page, control);
  await control.speed(2);
  const reply = page.getByText('Here is a plan');
  const top = async () => (await reply.boundingBox())?.y ?? 0;
  // The top of the reply has to be more than 100 pixels above the window, which shows that the
  // chat was following the text.
  await expect.poll(top).toBeLessThan(-100);

  await reply.hover();
  await page.mouse.wheel(0, -30);
  // The scrolling has to come to rest before its place is measured.
  await page.waitForTimeout(300);
  const before = await top();
  await control.speed(1000);
  await expect(stop(page)).toHaveCount(0);
  // Compared exactly: the rest of the reply arrived in the meantime, and must not have moved the
  // view by a single pixel.
  expect(await top()).toBe(before);
});

test('a reply that was left in the middle is there to its end when the page is opened again', async ({
  page,
  context,
  control,
}) => {
  await signIn(page);
  await beginChat(page);
  await beginReply(page, control);
  const address = page.url();
  await page.close();

  const reopened = await context.newPage();
  await reopened.goto(address);
  await expect(message(reopened, 'Please write a long answer')).toBeVisible();
  await expect(stop(reopened)).toBeVisible();
  await control.speed(1000);
  await expect(reopened.getByText('three weeks later')).toBeVisible();
  await expect(stop(reopened)).toHaveCount(0);
  // The message could come both from the history and from the run that goes on, and must still be
  // shown once.
  await expect(message(reopened, 'Please write a long answer')).toHaveCount(1);
});

test('a reply that was cut off can be continued', async ({ page, control }) => {
  await signIn(page);
  await beginChat(page);
  await beginReply(page, control);
  // The last part of the address is the id of the chat. split gives at least one part, so the
  // empty string only satisfies the type.
  await control.endRun(page.url().split('/').pop() ?? '', 'interrupted');
  await control.speed(1000);
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('Back to where I was')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Continue' })).toHaveCount(0);
});

test('messages written offline in a new chat arrive in one chat, once each and in order', async ({
  page,
  context,
  control,
}) => {
  const texts = ['First the milk', 'Then the bread', 'And the cheese'];
  await signIn(page);
  // The list of chats has to be there before the signal goes.
  const list = page.waitForResponse(/\/Sessions-\w+\.js$/);
  await beginChat(page);
  // A response is reported before its body is complete. Going offline in between would cut the
  // file off.
  await (await list).finished();
  await expect(field(page)).toBeVisible();
  await context.setOffline(true);
  for (const text of texts) await send(page, text);
  await expect(page.getByText('3 messages are waiting')).toBeVisible();
  // A switch between light and dark builds the screen anew.
  const color = () => field(page).evaluate((element) => getComputedStyle(element).color);
  const before = await color();
  await field(page).blur();
  await page.emulateMedia({ colorScheme: 'dark' });
  // The changed color proves that the dark screen is there. Without this wait, the next line could
  // be looking at the old one.
  await expect.poll(color).not.toBe(before);
  await expect(page.getByText('3 messages are waiting')).toBeVisible();
  // The chat exists nowhere else yet, and is found again all the same.
  await goToChats(page);
  await page.getByRole('link', { name: 'First the milk' }).click();
  await expect(page.getByText('3 messages are waiting').filter({ visible: true })).toBeVisible();

  await control.speed(1000);
  await context.setOffline(false);
  const arrived = async () => (await control.messages()).map(({ text }) => text);
  // The whole list is compared, so a message that is missing, doubled or out of order fails here.
  await expect.poll(arrived).toEqual(texts);
  // A set keeps each id once: three messages with one id between them make a size of 1.
  expect(new Set((await control.messages()).map(({ sessionId }) => sessionId)).size).toBe(1);
  // The screen from which somebody went to the chats lies below, and shows them, too.
  for (const text of texts) await expect(message(page, text).filter({ visible: true })).toHaveCount(1);
});

test('a message that the server refuses stays in its chat, and can be sent again', async ({
  page,
  control,
}) => {
  await control.speed(1000);
  await signIn(page);
  await goToChats(page);
  await page.getByRole('link', { name: 'A weekend in Lisbon' }).first().click();
  await expect(page.getByText('The last train leaves at 1:00.')).toBeVisible();

  const refusal = { error: { code: 'invalid', message: 'Not today.' } };
  await control.fault({ kind: 'answer', on: '/chat/stream', status: 400, body: refusal });
  await send(page, 'One more thing');
  await expect(page.getByText('Not sent')).toBeVisible();
  // The refused message must not count as received, though it is still on the screen.
  expect(await control.messages()).toEqual([]);

  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByText('Got it: “One more thing”').filter({ visible: true })).toBeVisible();
  await expect(page.getByText('Not sent')).toHaveCount(0);
  // Trying again has to reuse the message that is there, not add a second one below it.
  await expect(message(page, 'One more thing')).toHaveCount(1);
});

test('charts come with an answer; a finger moves its graph sideways, and the chat up and down', async ({
  page,
}) => {
  const late: string[] = [];
  // Listening starts before the app is opened, so that a graph file loaded too early is noticed as
  // well.
  page.on('request', (request) => {
    if (request.url().includes('GraphBlock')) late.push(request.url());
  });
  await signIn(page);
  await beginChat(page);
  expect(late).toEqual([]);
  await send(page, 'Show me formulas');
  await expect(page.getByRole('img', { name: 'One swing: bar chart with 3 values' })).toBeVisible();
  const graph = page.getByRole('img', { name: 'Graph: Time by length' });
  await expect(graph).toBeVisible();
  await expect(stop(page)).toHaveCount(0);
  // The code for graphs was fetched when the answer needed it, and just once.
  expect(late).toHaveLength(1);

  const top = async () => (await graph.boundingBox())?.y ?? 0;
  // With 80 pixels sideways and 5 down, the swipe belongs to the graph, and "Reset view" appears
  // because its view has moved.
  await swipe(page, graph, { x: 80, y: 5 });
  const reset = page.getByRole('button', { name: 'Reset view' });
  await expect(reset).toBeVisible();
  await reset.click();
  const before = await top();
  // With 5 sideways and 120 down, the swipe belongs to the chat. It has to move by more than 60
  // pixels, while the graph stays as it was.
  await swipe(page, graph, { x: 5, y: 120 });
  await expect.poll(top).toBeGreaterThan(before + 60);
  await expect(reset).toHaveCount(0);

  // The finger has set the chat in motion, and a wheel would take it back to where that began.
  await expect(async () => {
    // Two equal measurements 100 ms apart count as rest. Until then toPass runs the block again.
    const moving = await top();
    await page.waitForTimeout(100);
    expect(await top()).toBe(moving);
  }).toPass();
  const above = await top();
  await graph.hover();
  await page.mouse.wheel(0, -100);
  // A wheel over the graph must scroll the chat too, and not be swallowed.
  await expect.poll(top).toBeGreaterThan(above + 50);
});

test('what is written during a reply is sent when that is over, though the chat was left', async ({
  page,
  control,
}) => {
  await signIn(page);
  await beginChat(page);
  await beginReply(page, control);
  await send(page, 'And keep it short');
  await expect(page.getByText('Will send when Ruvo is done').filter({ visible: true })).toBeVisible();
  // The chat is left while its second message still waits, so sending it can't depend on that
  // screen being open.
  await page.goBack();
  await control.speed(1000);
  // Tries that weren't accepted are left out: flatMap adds nothing for an empty list. What remains
  // is each accepted text, in order.
  const accepted = async () =>
    (await control.messages()).flatMap(({ text, answer }) => (answer === 'accepted' ? text : []));
  await expect.poll(accepted).toEqual(['Please write a long answer', 'And keep it short']);
});

test('who is at the end of a chat sees how a message that has waited is answered', async ({
  page,
  control,
}) => {
  await signIn(page);
  await beginChat(page);
  await control.speed(1000);
  await send(page, 'Please write a long answer');
  await expect(page.getByText('three weeks later')).toBeInViewport();
  // The reply to "Hello" has to last long enough for the next message to end up waiting.
  await control.speed(0.05);
  await send(page, 'Hello');
  await expect(stop(page)).toBeVisible();
  await send(page, 'And keep it short');
  await expect(page.getByText('Will send when Ruvo is done').filter({ visible: true })).toBeVisible();
  await control.speed(1);
  await expect(page.getByText('Got it: “And keep it short”')).toBeInViewport();
  await expect(stop(page)).toHaveCount(0);
  // Looked at again once Stop has gone, because the end of the run could shift the chat and push
  // the answer out of view.
  await expect(page.getByText('Got it: “And keep it short”')).toBeInViewport();
});

test('what Ruvo was told during a task stays told for whoever leaves and comes back', async ({
  page,
  control,
}) => {
  const said = page.getByText('Also delete the old photos', { exact: true }).filter({ visible: true });
  const queue = page.getByRole('list', { name: 'Messages for Ruvo' });
  await signIn(page);
  await beginChat(page);
  await page.setViewportSize({ width: 390, height: 700 });
  await control.speed(100);
  await send(page, 'A long task please');
  // The task stands still until this question is answered, so what is said next is said during the
  // task.
  await lookAt(page.getByRole('button', { name: 'Allow once' }));
  await send(page, 'Also delete the old photos');
  await pressCalmly(page.getByRole('button', { name: 'Send now' }));
  // "Send now" takes the message out of the queue. From here on it must be part of the
  // conversation, and not in both places.
  await expect(queue).toHaveCount(0);
  await expect(said).toBeInViewport();
  const stillTold = async () => {
    await expect(said).toBeVisible();
    await expect(queue).toHaveCount(0);
  };
  await page.goBack();
  await expect(said).toHaveCount(0);
  await page.goForward();
  await stillTold();
  // Going back and forth may be served from memory. After a reload, the message has to come from
  // what was stored or from the server.
  await page.reload();
  await stillTold();
  await answer(page, 'Allow once');
  // Waits for the next question, or the second "Allow once" could be meant for the one just
  // answered.
  await expect(page.getByText('Send Maria a message')).toBeVisible();
  await answer(page, 'Allow once');
  await expect(stop(page)).toHaveCount(0);
  await stillTold();
  const accepted = (await control.messages()).filter(({ answer }) => answer === 'accepted');
  // What was told during the task is no accepted message of its own, so just the one that began
  // the task is listed.
  expect(accepted.map(({ text }) => text)).toEqual(['A long task please']);
});

test('who changes a message that waits goes on at its end', async ({ page, control }) => {
  await signIn(page);
  await beginChat(page);
  await beginReply(page, control);
  await send(page, 'And keep it short');
  await pressCalmly(page.getByRole('button', { name: 'Edit: And keep it short' }));
  await expect(page.getByRole('textbox', { name: 'Edit queued message' })).toBeFocused();
  // Typed at the caret instead of filled in, so the right text below proves that the caret stood
  // at the end.
  await page.keyboard.type(', please');
  const save = page.getByRole('button', { name: 'Save' });
  await lookAt(save);
  await pressTwice(save);
  await expect(page.getByText('And keep it short, please')).toBeVisible();
});

test('what was begun in a new chat stays there when another is opened', async ({ page }) => {
  await signIn(page);
  await beginChat(page);
  await field(page).fill('Half a thought');
  // goto loads the app anew, so the draft has to be stored before the page is left.
  await isKept(page, 'Half a thought');
  await page.goto('/sessions');
  await page.getByRole('link', { name: 'A weekend in Lisbon' }).click();
  await expect(page.getByRole('heading', { name: 'A weekend in Lisbon' })).toBeVisible();
  await expect(field(page)).toHaveValue('');
  await beginChat(page);
  await expect(field(page)).toHaveValue('Half a thought');
});

test('what is written while a new chat gets its id stays in its place', async ({ page, control }) => {
  // Matches the address of a chat once "new" has given way to an id.
  const hasId = /\/session\/(?!new)/;
  // Two delays, one for each of the two chats that this test begins.
  await control.fault({ kind: 'delay', on: 'POST /u/api/sessions', ms: 1500, times: 2 });
  await signIn(page);
  await beginChat(page);
  await send(page, 'Hello');
  await field(page).fill('one three');
  // One step for each of the five letters of "three", which puts the caret right before that word.
  for (const _ of 'three') await field(page).press('ArrowLeft');
  await expect(page).toHaveURL(hasId);
  // Typed after the address has changed. It lands between the words only if field, focus and caret
  // have outlasted the change.
  await page.keyboard.type('two ');
  await expect(field(page)).toHaveValue('one two three');

  await beginChat(page);
  await send(page, 'Hello again');
  await page.getByRole('button', { name: 'New chat' }).filter({ visible: true }).click();
  await expect(page).toHaveURL('/session/new');
  await field(page).fill('For another chat');
  // By now the first message of the chat that was left has gone out too, so its late id had its
  // chance to disturb the new one.
  await expect.poll(async () => (await control.messages()).length).toBe(2);
  await expect(field(page)).toHaveValue('For another chat');
});

test('a message whose page is closed at once is sent once, and leaves the field', async ({
  page,
  control,
}) => {
  await control.speed(1000);
  await signIn(page);
  await goToChats(page);
  await page.getByRole('link', { name: 'A weekend in Lisbon' }).first().click();
  await send(page, 'See you there');
  // On a busy machine, the app may not have heard of the press yet.
  await expect(field(page)).toHaveValue('');
  // The reload may interrupt the sending. The message then has to be picked up again, without
  // being accepted twice.
  await page.reload();
  await expect(page.getByText('Got it: “See you there”')).toBeVisible();
  await expect(message(page, 'See you there')).toHaveCount(1);
  await expect(field(page)).toHaveValue('');
  expect((await control.messages()).filter(({ answer }) => answer === 'accepted')).toHaveLength(1);
});

test('Ruvo can begin by itself, and nothing that was said before goes away', async ({ page, control }) => {
  await signIn(page);
  await goToChats(page);
  await page.getByRole('link', { name: 'A weekend in Lisbon' }).first().click();
  await expect(page.getByText('The last train leaves at 1:00.')).toBeVisible();
  const id = page.url().split('/').pop() ?? '';
  // The history comes from a copy that is older than the chat.
  const old = { session_id: id, data: [] };
  // The copy holds no messages at all, so a screen that simply took it over would lose the whole
  // conversation.
  await control.fault({ kind: 'answer', on: `${id}/messages`, status: 200, body: old });
  // Slow enough to look at the chat while Ruvo is still writing, as well as after the end.
  await control.speed(0.2);
  // This run has no message from the user before it, unlike those that begin with send.
  await control.wake(id);
  await expect(page.getByText('You wanted to be reminded')).toBeVisible();
  await expect(page.getByText('The last train leaves at 1:00.')).toBeVisible();
  await control.speed(1000);
  await expect(stop(page)).toHaveCount(0);
  await expect(page.getByText('The last train leaves at 1:00.')).toBeVisible();
  // What was asked before that is done.
  await expect(page.getByRole('button', { name: 'Copy answer' })).not.toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Retry' })).toHaveCount(0);
});
