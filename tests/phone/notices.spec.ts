/*
 * Checks what push messages and pressed notifications do, by comparing the text on screen, the
 * notices and badge that are left, and the messages the service has received. Apart from the last
 * test, which starts its own phone, the tests begin with the signed-in one from the fixture below.
 * They write the push messages themselves, so the ids in them have to be those of the chat and run
 * that `control` has just made. Where the app ends, what `kill` returns goes into the next `start`
 * as `kept`, which carries the phone's state over. Effects that take time are polled for, since a
 * press returns before the service has heard of it.
 */
import type { Control } from '@ruvo/local-service/control-client';
import { SEEDED } from '@ruvo/local-service/seed';
import { signingPhone } from '@ruvo/local-service/testing/signing-phone';
import { printed, recordOf } from '@ruvo/protocol/values/json-record';
import { test as base, expect, MAY_NOTIFY, openNewChat, signIn, signOut } from './app';
import type { Phone } from './device/phone';
import { sleep } from './device/running-app';

const test = base.extend<{ phone: Phone }>({
  phone: async ({ start }, use) => {
    const phone = start({ kept: MAY_NOTIFY });
    await signIn(phone);
    await use(phone);
  },
});

const TITLE = 'Ruvo needs you';

/** The title and the badge, for whoever waits for them. */
const shown = async (phone: Phone) => {
  // The inner `shown` is the phone's list and hides the function's own name here. One notice and a
  // badge of 2 come out as [['Ruvo needs you'], 2].
  const { shown, badge } = await phone.notices();
  return [shown.map(({ title }) => title), badge];
};

/** A run asks for something in a chat, and the server's push message about it arrives. */
async function ask(phone: Phone, control: Control, text: string, card: string) {
  const { sessionId } = await control.longChat(1);
  const { runId } = await control.startRun(sessionId, text);
  // The card has to be on screen before the push goes out, so that the request surely exists when
  // its notice is pressed. Going back matters as well: a chat that is in view gets no
  // notification.
  await phone.openLink(`ruvo://session/${sessionId}`);
  await phone.see(card);
  await phone.back();
  // The badge travels as text and is read back as a number: '2' here is the 2 that is expected
  // below.
  const about = { kind: 'session_input', sessionId, runId, tag: `session:${sessionId}`, badge: '2' };
  await phone.push({ ...about, title: TITLE, message: text, categoryId: 'approval', channelId: 'approvals' });
  await expect.poll(() => shown(phone)).toEqual([[TITLE], 2]);
  return sessionId;
}

test('what a chat asks is allowed only there, and denied anywhere', async ({ phone, control }) => {
  const sessionId = await ask(phone, control, 'Delete my old photos', 'before-2015');
  // “Approve” only leads to the chat, where allowing still takes a hold. Looking at the chat is
  // enough to remove the notice and take the badge from 2 to 1.
  await phone.pressNotice(TITLE, 'Approve');
  await phone.see('Hold to allow');
  // Whoever sees the chat needs no notification of it.
  await expect.poll(() => shown(phone)).toEqual([[], 1]);
  await phone.back();
  // The first run ends without an answer, so the second half deals with a request of its own.
  await control.endRun(sessionId, 'lost');

  const other = await ask(phone, control, 'Delete my old photos', 'before-2015');
  // “Deny” needs no visit to the chat. The notice goes first, and the chat is opened afterwards
  // only to read the outcome.
  await phone.pressNotice(TITLE, 'Deny');
  await expect.poll(() => shown(phone)).toEqual([[], 1]);
  await phone.openLink(`ruvo://session/${other}`);
  await phone.see('All right, the old photos stay.');
});

test('a notification that opens the app leads to its chat', async ({ phone, start, control }) => {
  const { sessionId } = await control.longChat(1);
  await phone.setInFront(false);
  const done = { kind: 'session_done', sessionId, tag: `session:${sessionId}` };
  await phone.push({ ...done, title: 'It is done', message: 'Question 1' });
  const kept = await phone.kill();
  // `like` starts the app the way a press on that notice would, with the notice still among what
  // was kept.
  const again = start({ kept, like: { pressed: { title: 'It is done' } } });
  await again.see('Question 1');
  // One step back has to reach the list. Had the press been handled twice, a second copy of the
  // chat could lie in between.
  await again.back();
  // It isn't opened twice.
  await again.see('Recent chats');
});

test('a button that opens the app does so again, though the app was closed meanwhile', async ({
  phone,
  start,
  control,
}) => {
  const { sessionId } = await control.longChat(1);
  await phone.setInFront(false);
  const due = { kind: 'payment_due', paymentId: 'pay', sessionId, categoryId: 'payment' };
  await phone.push({ ...due, title: 'To be paid', message: 'Train to Lisbon' });
  const like = { pressed: { title: 'To be paid', button: 'Review' } };
  const once = start({ kept: await phone.kill(), like });
  await once.see('Question 1');
  // The same press comes with what the first launch left behind, and has to lead to the chat
  // again. Opening something may be repeated, unlike posting a reply, which the next test covers.
  const again = start({ kept: await once.kill(), like });
  await again.see('Question 1');
});

test('a reply that Android hands over again is posted once', async ({ phone, start, control }) => {
  const { sessionId } = await control.longChat(1);
  const wants = { kind: 'automation_needs_input', sessionId, categoryId: 'question' };
  await phone.push({ ...wants, title: 'Which train?', message: 'Early or late?' });
  await expect.poll(async () => (await shown(phone))[0]).toEqual(['Which train?']);
  const texts = async () => (await control.messages()).map(({ text }) => text);
  const like = { pressed: { title: 'Which train?', button: 'Reply', text: 'The early one' } };
  const kept = await phone.kill();
  const once = start({ kept, like });
  await expect.poll(texts).toEqual(['The early one']);
  await expect.poll(async () => (await shown(once))[0]).toEqual([]);

  // Only the notices are set back to those from before the reply, so the same press finds its
  // notice again. Everything else is what the app had stored after posting.
  const again = start({ kept: { ...(await once.kill()), notices: kept.notices }, like });
  await again.see('Recent chats');
  // A second, genuine reply marks a point by which a repeated first one should have shown up. The
  // list must then hold exactly these two texts, in this order.
  await again.push({ ...wants, title: 'Which hotel?', message: 'Old or new?', tag: 'hotel' });
  await again.pressNotice('Which hotel?', 'Reply', 'The old one');
  await expect.poll(texts).toEqual(['The early one', 'The old one']);
});

test('helpers are answered and allowed from notifications, too', async ({ phone, control, service }) => {
  // A second client on the same account asks the service directly which requests are open, so the
  // check doesn't rely on what the phone shows.
  const { client } = await signingPhone(service.url, (other) => other.login(SEEDED.email, SEEDED.password));
  await control.speed(20);
  const { sessionId } = await control.longChat(1);
  await control.startRun(sessionId, 'Help me plan the party');
  const titles = async () => (await shown(phone))[0];
  // Waits until the helper's request is open, pushes a notice for it and answers from there. It
  // returns only when the service has closed the request and the notice is gone, so that the next
  // call starts with an empty list.
  const press = async (title: string, button: string, text?: string) => {
    const open = async () => (await client.swarm.asks()).asks.find((ask) => ask.description === title);
    await expect.poll(open).toBeDefined();
    const { kind, swarm_run_id, request_id, message_id } = recordOf(await open());
    const isQuestion = kind === 'question';
    await phone.push({
      kind: 'helper_input',
      sessionId,
      swarmRunId: printed(swarm_run_id),
      requestId: isQuestion ? `q:${message_id}` : printed(request_id),
      askKind: printed(kind),
      categoryId: isQuestion ? 'question' : 'approval',
      title,
      message: '',
    });
    await expect.poll(titles).toEqual([title]);
    await phone.pressNotice(title, button, text);
    await expect.poll(open).toBeUndefined();
    await expect.poll(titles).toEqual([]);
  };
  await press('How big a team?', 'Reply', 'smart');
  await press('Indoors or in a garden? Both are free on the 12th.', 'Reply', 'In a garden');
  await press('Adds the day to your calendar', 'Approve');
});

test('a reply without signal waits in its chat, also when the app ends', async ({
  phone,
  start,
  control,
}) => {
  const { sessionId } = await control.longChat(1);
  const wants = { kind: 'automation_needs_input', sessionId, categoryId: 'question', badge: '2' };
  await phone.push({ ...wants, title: 'Which train?', message: 'Early or late?' });
  await expect.poll(() => shown(phone)).toEqual([['Which train?'], 2]);
  await phone.setOffline(true);
  await phone.pressNotice('Which train?', 'Reply', 'The early one');
  await phone.see('Waiting for signal');
  // The notice goes and the badge drops although the reply hasn't left the phone: from here on the
  // chat keeps it.
  await expect.poll(() => shown(phone)).toEqual([[], 1]);
  await phone.openLink(`ruvo://session/${sessionId}`);
  await phone.see('The early one');
  // The reply stands among the messages, not in the field, so it can't be sent a second time by
  // hand.
  await phone.see('[Message: ]');
  const again = start({ kept: await phone.kill() });
  await again.see('Recent chats');
  await expect
    .poll(async () => (await control.messages()).map(({ text }) => text))
    .toEqual(['The early one']);
});

test('a reply behind a message that failed stands in the chat’s field', async ({ phone, control }) => {
  const { sessionId } = await control.longChat(1);
  const wants = { kind: 'automation_needs_input', sessionId, categoryId: 'question' };
  await phone.openLink(`ruvo://session/${sessionId}`);
  // The 400 makes the first message fail for good in the eyes of the app, which shows “Not sent”.
  // The chat is left afterwards, or the push would show no notice.
  await control.fault({ kind: 'answer', on: `POST /u/api/sessions/${sessionId}/chat`, status: 400 });
  await phone.type('Message', 'By train');
  await phone.press('Send', 'button');
  await phone.see('Not sent');
  await phone.back();
  await phone.push({ ...wants, title: 'Which train?', message: 'Early or late?' });
  await expect.poll(async () => (await shown(phone))[0]).toEqual(['Which train?']);
  await phone.pressNotice('Which train?', 'Reply', 'The early one');
  // With a failed message ahead of it, the reply becomes a draft and isn't posted. The service
  // therefore has neither text at the end.
  await phone.see('[Message: The early one]');
  expect((await shown(phone))[0]).toEqual([]);
  expect(await control.messages()).toEqual([]);
});

test('a “no” without signal is sent as soon as there is some', async ({ phone, control }) => {
  const sessionId = await ask(phone, control, 'Delete my old photos', 'before-2015');
  await phone.setOffline(true);
  await phone.pressNotice(TITLE, 'Deny');
  await phone.see('Waiting for signal');
  // Unlike a reply, a “no” that waits keeps its notice and badge, since the request is still open.
  expect(await shown(phone)).toEqual([[TITLE], 2]);
  await phone.setOffline(false);
  await expect.poll(() => shown(phone), { timeout: 15_000 }).toEqual([[], 1]);
  await phone.openLink(`ruvo://session/${sessionId}`);
  await phone.see('All right, the old photos stay.');
});

test('a “no” is only for what was asked before its notification', async ({ phone, control, service }) => {
  const { client } = await signingPhone(service.url, (other) => other.login(SEEDED.email, SEEDED.password));
  const { sessionId } = await control.longChat(1);
  // Offline comes before the run, so the phone can't learn of the request from the service before
  // “Deny” is pressed.
  await phone.setOffline(true);
  const { runId } = await control.startRun(sessionId, 'Delete my old photos');
  const about = { kind: 'session_input', sessionId, runId, categoryId: 'approval' };
  await phone.push({ ...about, title: TITLE, message: 'Tell the others?' });
  // The notice was pushed before this wait and speaks of something else. Once there is signal, the
  // pending request has to appear as a card to hold, not as denied.
  await expect.poll(async () => (await client.sessionState(sessionId)).pendingApprovals).toHaveLength(1);
  await phone.pressNotice(TITLE, 'Deny');
  await phone.see('Waiting for signal');
  await phone.setOffline(false);
  await phone.see('Hold to allow');
});

test('nobody is led away from what they do by a “no” that had to wait for signal', async ({
  phone,
  control,
}) => {
  const sessionId = await ask(phone, control, 'Delete my old photos', 'before-2015');
  await phone.setOffline(true);
  await phone.pressNotice(TITLE, 'Deny');
  await phone.see('Waiting for signal');
  await openNewChat(phone);
  await phone.type('Message', 'Something else');
  // The request is allowed from elsewhere while the “no” still waits, so it comes too late. The
  // app may then offer the chat, but has to leave the new one and its typed text in place.
  await control.answer(sessionId, 'once');
  await sleep(5500);
  await phone.setOffline(false);
  await phone.see('Later');
  await phone.see('[Message: Something else]');
  await phone.press('Open chat', 'button');
  await phone.see('The old photos are gone.');
});

test('whoever says no too late hears how it ended', async ({ phone, control }) => {
  await ask(phone, control, 'Delete my old photos', 'before-2015');
  const details = { choice: 'once', via: 'timer', after_s: 20 };
  const body = { error: { code: 'already_answered', message: 'Too late.', details } };
  // Only the reply to the phone is replaced. Its details make up the sentence: choice 'once', via
  // 'timer' and after_s 20 become “Allowed automatically after 20 s”.
  await control.fault({ kind: 'answer', on: 'POST /u/v1/runs', status: 409, body });
  await phone.pressNotice(TITLE, 'Deny');
  await phone.see('Allowed automatically after 20 s');
});

test('who opens the app with two taps allows nothing that came meanwhile', async ({ phone }) => {
  await phone.press(/^Free some space/);
  await phone.see('Allow once');
  await sleep(1000);
  await phone.setInFront(false);
  await phone.setInFront(true);
  // The press isn't awaited yet, because the hint has to be looked for while it is still under
  // way.
  const pressed = phone.press(/^Allow once/, 'button');
  await phone.see('Just moved. Press again.');
  await pressed;
  await phone.see('Done: both folders are gone');
});

test('what is pressed while nobody is signed in waits for no one', async ({ phone, control }) => {
  const { sessionId } = await control.longChat(1);
  await signOut(phone);
  await phone.setInFront(false);
  const wants = { kind: 'automation_needs_input', automationId: 'a', sessionId, categoryId: 'question' };
  await phone.push({ ...wants, title: 'Which train?', message: 'Early or late?' });
  await phone.pressNotice('Which train?', 'Reply', 'The early one');
  // A reply pressed while signed out is dropped with a message. Signing in again must bring it
  // back neither as a draft nor as a sent message.
  await phone.see("What you hadn't sent was deleted from this device.");
  await signIn(phone);
  await phone.openLink(`ruvo://session/${sessionId}`);
  await phone.see('[Message: ]');
  expect(await control.messages()).toEqual([]);
});

test('what was settled elsewhere goes, and everything with a sign-out', async ({ phone, control }) => {
  const sessionId = await ask(phone, control, 'Delete my old photos', 'before-2015');
  await phone.push({ kind: 'device_paired', title: 'Attic joined', message: '' });
  await control.answer(sessionId, 'deny');
  await expect.poll(() => shown(phone)).toEqual([['Attic joined'], 1]);
  await phone.push({ kind: 'device_paired', title: 'Barn joined', message: '', tag: 'barn' });
  // A push of type 'clear' shows nothing itself: it removes the notice with its tag and sets the
  // badge, here to 7.
  await phone.push({ type: 'clear', tag: 'barn', badge: '7' });
  await expect.poll(() => shown(phone)).toEqual([['Attic joined'], 7]);
  await signOut(phone);
  await phone.push({ kind: 'device_paired', title: 'Too late', message: '' });
  expect(await shown(phone)).toEqual([[], 0]);
});

test('whoever waits in line is asked whether to be told', async ({ start, control }) => {
  await control.instance('provisioning', { position: 3, etaSec: 300 });
  // Started without MAY_NOTIFY, as the phone's own question about notifications is part of what is
  // tested.
  const phone = start();
  await phone.type('Email', SEEDED.email);
  await phone.type('Password', SEEDED.password);
  await phone.press('Sign in', 'button');
  await phone.press('Allow', 'button');
  await phone.see("We'll send you a notification when it's ready.");
});
