/*
 * Three journeys through place reminders and leave-time alerts: both at work, both being switched
 * on by hand, and both waiting for permissions the phone has not given. The first journey writes
 * its settings and reminder straight into what a killed app had stored, while the others go
 * through the places page. Sending the app to the back and to the front again comes before the
 * checks that need it to look afresh at where it is and what it may do.
 */
import { expect, MAY_NOTIFY, signIn, signOut, test } from './app';

const HOUR_MS = 60 * 60 * 1000;

/** Where this phone always is. */
const HERE = { lat: 43.65, lng: -79.38 };

/**
 * Spreading `HERE` puts the reminder at the phone's own position, so the distance is 0 m, well
 * within the 250 m. With `repeat: false` it may fire once.
 */
const milk = {
  id: 'pr_milk',
  text: 'Buy milk',
  placeName: 'the market',
  ...HERE,
  radiusM: 250,
  repeat: false,
};

test('places remind of what was kept for them, and the phone tells when to leave', async ({
  start,
  control,
}) => {
  const former = start();
  await signIn(former);
  const kept = await former.kill();
  // The assistant must not call the phone that is gone.
  await control.closeSockets(1001);
  kept.items.push(
    ['morvane.places.prefs.v1', JSON.stringify({ placeReminders: true, leaveNudges: true })],
    ['morvane.places.reminders.v1', JSON.stringify([milk])],
  );
  // Items and secrets come from the killed app, so this start is already signed in; the notices
  // alone come from `MAY_NOTIFY`.
  const phone = start({ kept: { ...kept, notices: MAY_NOTIFY.notices } });
  await expect.poll(() => control.callPhone({ tool: 'phone.device.info' })).toMatchObject({ ok: true });
  // The assistant asks for what places never ask for by themselves.
  const located = control.callPhone({ tool: 'phone.location.current' });
  // The call is still pending here, as it can't end before this question is answered. Awaiting it
  // earlier would block the test.
  await phone.press('While using the app', 'button');
  await located;
  const begins = new Date(Date.now() + 3 * HOUR_MS).toISOString();
  const args = { title: 'Dentist', start: begins, location: '12 Harbour Street' };
  const added = control.callPhone({ tool: 'phone.calendar.create', args });
  await phone.hold(/^Hold to approve/);
  await phone.press('Allow', 'button');
  expect(await added).toMatchObject({ ok: true });

  await phone.setInFront(false);
  await phone.setInFront(true);
  await phone.see('You are near the market');
  await phone.press(/Buy milk.*Dismiss/, 'button');
  await phone.miss('Buy milk');
  // Beside the reminders of the app's own calendar.
  const planned = async () =>
    (await phone.notices()).planned.flatMap(({ title }) => (/^Time to/.test(title) ? title : []));
  await expect.poll(planned).toEqual(['Time to leave for Dentist']);

  // It has reminded, and doesn't again.
  await phone.setInFront(false);
  // A second return to the same place: the reminder has been used up, and the alert must not be
  // planned twice.
  await phone.setInFront(true);
  await expect.poll(planned).toEqual(['Time to leave for Dentist']);
  expect((await phone.text()).join()).not.toContain('Buy milk');

  await signOut(phone);
  await expect.poll(planned).toEqual([]);
  await expect.poll(async () => JSON.stringify((await phone.kept()).items)).not.toMatch(/milk|Harbour/);
});

test('leaving alerts stay off at the first refusal, and a reminder is kept for where its writer stands', async ({
  start,
}) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink('ruvo://places');
  await phone.press('Leave-time alerts', 'switch');
  await phone.press('While using the app', 'button');
  await phone.press('Don’t allow', 'button');
  await phone.see('Calendar is off for Ruvo AI');
  await phone.press('Not now', 'button');
  await phone.miss('Extra minutes to spare');

  await phone.press('Remind me at places', 'switch');
  await phone.type('Remind me to', 'Buy milk');
  await phone.press('Use my current location', 'button');
  await phone.press('Location set: tap to refresh', 'button');
  await phone.press('Save reminder', 'button');
  // The test chose neither radius nor repetition, so 250 m and "once" are what the form starts
  // with.
  await phone.see('Market Square · within 250 m · once');
});

test('what the phone keeps back stands beside the switches that need it, and is asked for there', async ({
  start,
}) => {
  const prefs = JSON.stringify({ placeReminders: true, leaveNudges: true });
  const phone = start({ kept: { items: [['morvane.places.prefs.v1', prefs]], secrets: [] } });
  await signIn(phone);
  await phone.openLink('ruvo://places');
  await phone.see(
    'Location is off for Ruvo AI\nCalendar is off for Ruvo AI\nNotifications are off for Ruvo AI',
  );
  const planned = 'No upcoming events with an address';
  expect((await phone.text()).join()).not.toContain(planned);
  await phone.press('Turn on', 'button');
  await phone.press('While using the app', 'button');
  // As a phone's own questions do.
  await phone.setInFront(false);
  await phone.setInFront(true);
  await phone.miss('Location is off for Ruvo AI');
  // The location line is gone by now, so this button belongs to what is left. One press leads to
  // two questions in a row, each answered with "Allow".
  await phone.press('Turn on', 'button');
  for (const _ of ['calendar', 'notifications']) await phone.press('Allow', 'button');
  await phone.see(planned);
  await phone.miss('off for Ruvo AI');
});
