/*
 * Has the service call the phone's tools and plays the owner, who holds, allows, declines or
 * answers too late. Such a call ends only when the phone's questions are dealt with, so tests keep
 * its promise, act on the phone and await the result afterwards. `events` then reads the calendar
 * through a tool of its own, which shows whether the reported result is true.
 */
import type { Control } from '@ruvo/local-service/control-client';
import { test as base, expect, openNewChat, send, signIn } from './app';
import type { Phone } from './device/phone';
import { sleep } from './device/running-app';

/** A phone whose tools the assistant can use. */
const test = base.extend<{ phone: Phone }>({
  phone: async ({ start, control }, use) => {
    const phone = start();
    await signIn(phone);
    // Being signed in doesn't mean that calls reach the phone yet. Without this wait, a test's
    // first call could fail for that reason alone.
    await expect.poll(() => control.callPhone({ tool: 'phone.device.info' })).toMatchObject({ ok: true });
    await use(phone);
  },
});

const TOMORROW = new Date(Date.now() + 24 * 60 * 60 * 1000).toISOString();

/** The assistant adds an event, for which it may take so many seconds once it is allowed. */
const add = (control: Control, title: string, limit?: number) =>
  control.callPhone({ tool: 'phone.calendar.create', args: { title, start: TOMORROW }, limit });

/** The titles of the events that the assistant finds. */
async function events(control: Control) {
  const { result } = await control.callPhone({ tool: 'phone.calendar.query' });
  return (result as { title: string }[]).map(({ title }) => title);
}

const hold = (phone: Phone) => phone.hold(/^Hold to approve/);

/**
 * “automatically in 42s” gives 42. Without such a text the result is NaN, which fails any
 * comparison.
 */
const secondsLeft = async (phone: Phone) =>
  Number(/automatically in (\d+)s/.exec((await phone.text()).join())?.[1]);

/** Nobody closes what has only just come. */
const UNREAD_MS = 600;

const DECLINED = { ok: false, error: 'declined: the user did not approve on the phone' };

test('an event is added once, after a hold', async ({ phone, control }) => {
  await control.speed(20);
  await openNewChat(phone);
  await send(phone, 'Put the dentist into my calendar');
  await phone.see('Add "Dentist" on ');
  await phone.see(', 10:00');
  // Let go too early, the button does nothing and the sheet stays.
  await phone.press(/^Hold to approve/, 'button', 500);
  await phone.see('Ruvo wants to use your phone');
  await hold(phone);
  await phone.press('Allow', 'button');
  await phone.see('It’s in your calendar.');
  expect(await events(control)).toEqual(['Dentist']);
});

test('a finger that stays longer than the sheet doesn’t cost the next press', async ({ phone, control }) => {
  const added = add(control, 'Dentist');
  await hold(phone);
  await phone.press('Allow', 'button');
  // The call is over and its sheet gone before the next press, which has to work at once.
  await added;
  await openNewChat(phone);
  await phone.type('Message', 'Hello');
});

test('whoever declines or closes the sheet gets no event, and the next call waits until then', async ({
  phone,
  control,
}) => {
  const dentist = add(control, 'Dentist');
  await phone.see('Add "Dentist"');
  const flowers = add(control, 'Flowers');
  // “Flowers” spends these 2.5 seconds in line behind “Dentist”. Its countdown runs meanwhile, so
  // it shows less than 59 when its turn comes.
  await sleep(2500);
  const tea = add(control, 'Tea');
  await phone.miss('Flowers');
  await phone.press('Decline', 'button');
  expect(await dentist).toMatchObject(DECLINED);

  await phone.see('Add "Flowers"');
  // Its time has run while it waited.
  expect(await secondsLeft(phone)).toBeLessThan(59);
  // Going back sooner wouldn't count as declining, as the sheet has only just come.
  await sleep(UNREAD_MS);
  await phone.back();
  expect(await flowers).toMatchObject(DECLINED);

  await phone.see('Add "Tea"');
  await hold(phone);
  await phone.press('Allow', 'button');
  expect(await tea).toMatchObject({ ok: true });
  expect(await events(control)).toEqual(['Tea']);
});

test('an event isn’t added when the phone’s own question was answered too late', async ({
  phone,
  control,
}) => {
  const added = add(control, 'Dentist', 1);
  await hold(phone);
  await phone.see('to access your calendar?');
  // Outlasts the limit of one second while the phone's own question is open. Allowing access then
  // must not add the event after all.
  await sleep(1500);
  await phone.press('Allow', 'button');
  expect(await added).toMatchObject({ ok: false, error: 'timeout' });
  expect(await events(control)).toEqual([]);
});

test('the assistant finds people and where the phone is, if its owner lets it', async ({
  phone,
  control,
}) => {
  const people = control.callPhone({ tool: 'phone.contacts.search', args: { query: 'ada' } });
  await phone.press('Allow', 'button');
  const ada = { id: '1', name: 'Ada Berg', phones: ['+1 416 555 0142'], emails: ['ada@example.com'] };
  expect(await people).toMatchObject({ ok: true, result: [ada] });

  const place = control.callPhone({ tool: 'phone.location.current' });
  await phone.press('Don’t allow', 'button');
  expect(await place).toMatchObject({ ok: false, error: 'permission_denied: location' });
  // One refusal isn't final: the next call asks again.
  const again = control.callPhone({ tool: 'phone.location.current' });
  await phone.press('While using the app', 'button');
  expect(await again).toMatchObject({ ok: true, result: { lat: 43.65, lng: -79.38, accuracyM: 12 } });

  const opened = await control.callPhone({ tool: 'phone.url.open', args: { url: 'https://ruvo.example/' } });
  expect(opened).toMatchObject({ ok: true });
  expect(phone.pages).toEqual(['https://ruvo.example/']);
});
