/*
 * Checks the notifications a phone plans for itself from events, and what their buttons do.
 * Changes are made through `elsewhere`, a second client on the same account, so they reach the
 * phone by way of the service. The tests then poll the phone's planned and shown notices, since
 * that takes a moment. Restarts hand the kept state to a new app, often offline, to show what it
 * knows without the service.
 */
import type { OstrelClient } from '@ruvo/client/ostrel-client';
import { SEEDED } from '@ruvo/local-service/seed';
import { signingPhone } from '@ruvo/local-service/testing/signing-phone';
import { test as base, expect, MAY_NOTIFY, signIn, signOut } from './app';
import type { Phone } from './device/phone';

const MINUTE_MS = 60_000;

/** A phone that may remind its owner, and the same account on another device. */
const test = base.extend<{ phone: Phone; elsewhere: OstrelClient['time'] }>({
  phone: async ({ start }, use) => {
    const phone = start({ kept: MAY_NOTIFY });
    await signIn(phone);
    await use(phone);
  },
  // Naming `control` makes Playwright set it up before this fixture, though its value isn't used.
  elsewhere: async ({ service, control: _ }, use) => {
    const { client } = await signingPhone(service.url, (other) => other.login(SEEDED.email, SEEDED.password));
    await use(client.time);
  },
});

const after = (ms: number) => new Date(Date.now() + ms).toISOString();

/** How many minutes before the event the phone will remind of it. */
const leads = async (phone: Phone, { title, start }: { title: string; start: string }) =>
  (await phone.notices()).planned
    .filter((notice) => notice.title === title)
    .map(({ at = 0 }) => (Date.parse(start) - at) / MINUTE_MS);

const shown = async (phone: Phone) => (await phone.notices()).shown.map(({ title }) => title);

test('a reminder is planned once, moves with its event, and is gone with it or after a sign-out', async ({
  phone,
  elsewhere,
  start,
}) => {
  const tea = await elsewhere.createEvent({ title: 'Tea', start: after(70 * MINUTE_MS), durationMin: 30 });
  // No reminders were given, so the default applies: an event in 70 minutes is announced in 60, a
  // lead of 10. The list with a single entry also proves that nothing is planned twice.
  await expect.poll(() => leads(phone, tea)).toEqual([10]);
  const moved = { title: 'Tea', start: after(90 * MINUTE_MS) };
  await elsewhere.updateEvent(tea.id, { start: moved.start });
  // A notice left at its old time would show up here as a lead of 30, because the start has moved
  // by 20 minutes.
  await expect.poll(() => leads(phone, moved)).toEqual([10]);

  // Starting offline leaves the app with what it had kept. Going online later must not add a
  // second copy of the reminder for Tea.
  const again = start({ kept: await phone.kill(), like: { offline: true } });
  await again.see('Recent chats');
  await again.setOffline(false);
  const party = await elsewhere.createEvent({ title: 'Party', start: moved.start, reminders: [30, 5] });
  await expect.poll(() => leads(again, party)).toEqual([30, 5]);
  expect(await leads(again, moved)).toEqual([10]);
  await elsewhere.deleteEvent(tea.id);
  // `leads` filters by title, so the reminders for Party may still be there; the sign-out below
  // has to remove those too.
  await expect.poll(() => leads(again, moved)).toEqual([]);
  await signOut(again);
  expect((await again.notices()).planned).toEqual([]);
});

test('a reminder rings, and comes again when it is put off', async ({ phone, elsewhere }) => {
  // With the default lead of 10 minutes, the reminder falls due about six seconds from now, soon
  // enough to wait for.
  const begins = after(10 * MINUTE_MS + 6000);
  await elsewhere.createEvent({ title: 'Tea', start: begins, durationMin: 30, location: 'Garden' });
  await expect.poll(() => shown(phone)).toEqual(['Tea']);
  const [tea] = (await phone.notices()).shown;
  expect([tea?.rings, tea?.body]).toEqual([true, expect.stringMatching(/^In 10 min · .+ · Garden$/)]);

  await phone.pressNotice('Tea', 'Snooze 10 min');
  await expect.poll(() => shown(phone)).toEqual([]);
  const copies = (await phone.notices()).planned.filter(({ id }) => id.startsWith('snooze:'));
  // Put off by 10 minutes from 10 minutes before the start, the copy comes at the start itself, so
  // its text says "Now" instead of "In 10 min".
  expect(copies.map(({ body }) => body)).toEqual([expect.stringMatching(/^Now · .+ · Garden$/)]);
});

test('a muted phone reminds of nothing, and does so again afterwards', async ({
  phone,
  elsewhere,
  start,
}) => {
  const tea = await elsewhere.createEvent({ title: 'Tea', start: after(70 * MINUTE_MS), durationMin: 30 });
  await expect.poll(() => leads(phone, tea)).toEqual([10]);
  await phone.openLink('ruvo://settings/notifications');
  await phone.press('Notifications on this phone', 'switch');
  await phone.press('Mute this phone', 'switch');
  await expect.poll(() => leads(phone, tea)).toEqual([]);

  const again = start({ kept: await phone.kill(), like: { offline: true } });
  await again.see('Recent chats');
  await again.openLink('ruvo://settings/notifications');
  await again.see('Mute this phone');
  // Read without polling while the phone is offline: the mute has to come from the kept state, not
  // from the service.
  expect(await leads(again, tea)).toEqual([]);
  await again.setOffline(false);
  // The mute switch must still be there after this press, and is gone after the next one.
  await again.press('Notifications on this phone', 'switch');
  await again.press('Mute this phone', 'switch');
  await expect.poll(() => leads(again, tea)).toEqual([10]);
  await again.miss('Mute this phone');
});

test('a todo is done from its notification, which stays until the server knows', async ({
  phone,
  elsewhere,
  control,
}) => {
  const { id } = await elsewhere.createTodo({ title: 'Water the plants' });
  await phone.openLink('ruvo://calendar?tab=today');
  await phone.see('Water the plants');
  await phone.push({
    kind: 'todo_due',
    todoId: id,
    title: 'Water the plants',
    categoryId: 'ruvo_snooze_done',
  });
  await expect.poll(() => shown(phone)).toEqual(['Water the plants']);
  const refusal = { error: { code: 'busy', message: 'Not just now.' } };
  await control.fault({ kind: 'answer', status: 409, body: refusal, on: 'PATCH /v1/todos' });
  await phone.pressNotice('Water the plants', 'Done');
  await phone.see('Not just now.');
  // The refused change must leave the notification in place, or there would be nothing to press
  // for the second try.
  expect(await shown(phone)).toEqual(['Water the plants']);
  await phone.pressNotice('Water the plants', 'Done');
  await expect.poll(() => shown(phone)).toEqual([]);
  // Asked from the other client, so this proves that the service has the change, not just the
  // phone's own list.
  const todos = await elsewhere.todos({ view: 'done' });
  expect(todos.map((todo) => todo.id)).toContain(id);
});
