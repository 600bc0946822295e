/*
 * Runs the phone's verbs through the phoneVerbs map, with the platform modules replaced by mocks,
 * so no device is needed. The mocks read and write one shared object, `phone`: a test sets there
 * what the phone allows, holds and finds, calls a verb with run(), then checks the result or what
 * was recorded. Before each test the object is refilled and the record of opened links cleared.
 * Time stands still unless a test advances the manual clock.
 */
import { ManualClock } from '@ruvo/client/testing/manual-clock';
import { Linking } from 'react-native';
import { beforeEach, expect, test, vi } from 'vitest';
import type { CalendarEvent, NewEvent, PhoneCalendar, Position } from '#/platform/phone-data';
import type { PhoneKit } from '#/platform/phone-kit';
import { phoneVerbs } from './phone-verbs';

/**
 * Vitest moves vi.mock calls above the imports, so what their factories use must be hoisted too. A
 * plain const would not be initialised yet when a factory runs.
 */
const phone = vi.hoisted(() => ({
  clock: undefined as unknown as ManualClock,
  allows: true,
  calendars: [] as PhoneCalendar[],
  events: [] as CalendarEvent[],
  looked: [] as Date[],
  /** What was written into which calendar. */
  added: [] as [calendar: string, event: NewEvent][],
  last: null as Position | null,
  found: {} as Record<string, Position>,
  kit: null as Partial<PhoneKit> | null,
}));

// A getter, because beforeEach puts a new clock into `phone` for each test. A plain property would
// keep the value from when the factory ran.
vi.mock('#/platform/clock', () => ({
  get clock() {
    return phone.clock;
  },
}));
vi.mock('#/platform/calendar', () => ({
  askForCalendar: async () => phone.allows,
  eventCalendars: async () => phone.calendars,
  eventsBetween: async (_: unknown, ...between: Date[]) => {
    phone.looked = between;
    return phone.events;
  },
  // The new calendar stays in the list, so a test can count what was made. calendar() is declared
  // further down, which is fine because this body runs only when a verb calls it.
  addCalendar: async (title: string) => {
    phone.calendars.push(calendar(title));
    return phone.calendars.at(-1);
  },
}));
vi.mock('#/platform/contacts', () => ({
  askForContacts: async () => phone.allows,
  findContacts: async (...search: unknown[]) => search,
}));
vi.mock('#/platform/location', () => ({
  askForLocation: async () => phone.allows,
  // Without a maxAge any stored position will do, however old. With one, a position exactly that
  // old still counts.
  lastPosition: async (maxAge = Number.POSITIVE_INFINITY) =>
    phone.last && phone.clock.now() - phone.last.at <= maxAge ? phone.last : null,
  // An accuracy with no entry in `found` gives a promise that never settles, like a phone that
  // keeps searching. Only the passing of time can then move the verb on.
  findPosition: async (accuracy: string) => phone.found[accuracy] ?? new Promise(() => {}),
}));
vi.mock('#/platform/phone-kit', () => ({
  get PhoneKitNative() {
    return phone.kit;
  },
}));

const calendar = (title: string, more: Partial<PhoneCalendar> = {}): PhoneCalendar => ({
  id: title,
  title,
  isPrimary: false,
  takesEvents: true,
  // push returns the new length, so ids count up across all calendars: the first event gets "1",
  // the third "3".
  add: async (event) => `${phone.added.push([title, event])}`,
  ...more,
});

/**
 * Verbs get a copy of the arguments, and a `proceed` that lets everything pass unless a test hands
 * in its own.
 */
const run = (tool: string, args: object = {}, proceed = () => {}) =>
  phoneVerbs.get(`phone.${tool}`)!({ ...args }, proceed);

const opened = vi.spyOn(Linking, 'openURL').mockResolvedValue(undefined);

beforeEach(() => {
  opened.mockClear();
  // The object is changed in place because the mocks hold on to this very one. The arrays are new
  // each time, since tests and mocks push into them.
  Object.assign(phone, {
    clock: new ManualClock(),
    allows: true,
    calendars: [],
    events: [],
    added: [],
    last: null,
    found: {},
    kit: null,
  });
});

// The kit is null here, so the last three rows also show the order of checks: a wrong media action
// is reported before the missing module. An empty `to` counts as a bad date, not as one left out.
test.each([
  ['calendar.create', {}, 'invalid: title is required'],
  ['calendar.create', { title: 'Dentist' }, 'invalid: start is required'],
  ['calendar.create', { title: 'Dentist', start: 'soon' }, 'invalid: bad date'],
  ['calendar.query', { to: '' }, 'invalid: bad date'],
  ['contacts.search', { query: ' ' }, 'invalid: query is required'],
  ['clipboard.set', { text: 7 }, 'invalid: text is required'],
  ['url.open', {}, 'invalid: url is required'],
  ['apps.open', { deep_link: 'maps:' }, 'invalid: app is required'],
  ['apps.open', { app: 'com.example.mail' }, 'unavailable: PhoneKit native module is not in this build'],
  ['notifications.list', {}, 'unavailable: PhoneKit native module is not in this build'],
  ['media.control', { action: 'rewind' }, 'invalid: action'],
])('%s with %j fails: %s', async (tool, args, error) => {
  await expect(run(tool, args)).rejects.toThrow(error);
});

test.each([
  ['calendar.query', 'calendar'],
  ['calendar.create', 'calendar'],
  ['contacts.search', 'contacts'],
  ['location.current', 'location'],
])('%s needs the system’s permission', async (tool, what) => {
  phone.allows = false;
  // The calls carry no arguments, yet creating an event and searching contacts fail for the
  // permission and not for the missing title or query. So permission is asked first.
  await expect(run(tool)).rejects.toThrow(`permission_denied: ${what}`);
});

test('events come in their order, with the names of their calendars', async () => {
  expect(await run('calendar.query')).toEqual([]);
  phone.calendars = [calendar('Home')];
  const event = (id: string, hour: number, calendarId = 'Home'): CalendarEvent => ({
    id,
    calendarId,
    title: 'Tea',
    start: new Date(Date.UTC(2030, 0, 1, hour)),
    end: new Date(Date.UTC(2030, 0, 1, hour + 1)),
    allDay: false,
    location: null,
  });
  // The events are out of order on purpose. With a limit of 2 the answer holds those of 8 and 9
  // o'clock and drops that of 12, so sorting must come before cutting. Event b names a calendar
  // that isn't in the list, hence its null.
  phone.events = [event('c', 12), event('a', 8), event('b', 9, 'gone')];
  expect(await run('calendar.query', { limit: 2 })).toEqual([
    {
      id: 'a',
      title: 'Tea',
      start: '2030-01-01T08:00:00.000Z',
      end: '2030-01-01T09:00:00.000Z',
      allDay: false,
      location: null,
      calendar: 'Home',
    },
    expect.objectContaining({ id: 'b', calendar: null }),
  ]);
  // Without a range the query looks from now, where the manual clock starts, to seven days later.
  expect(phone.looked).toEqual([new Date('2030-01-01'), new Date('2030-01-08')]);
});

/**
 * It has no end, so the event is expected to last an hour, from 10:00 to 11:00. The location is a
 * number, not text, and is left out of what gets added.
 */
const DENTIST = { title: 'Dentist', start: '2030-01-02T10:00:00Z', notes: 'Bring the card', location: 4 };

test('an event goes into the main calendar that takes it, else into one of Ruvo’s own', async () => {
  const holidays = calendar('Holidays', { isPrimary: true, takesEvents: false });
  // Holidays comes first and is primary but takes no events, and Work stands before Home. Only a
  // choice that weighs both flags arrives at Home.
  phone.calendars = [holidays, calendar('Work'), calendar('Home', { isPrimary: true })];
  expect(await run('calendar.create', DENTIST)).toEqual({ id: '1', calendar: 'Home' });
  phone.calendars = [holidays, calendar('Work')];
  await run('calendar.create', DENTIST);
  phone.calendars = [holidays];
  expect(await run('calendar.create', DENTIST)).toEqual({ id: '3', calendar: 'Ruvo AI' });
  expect(phone.added.map(([name]) => name)).toEqual(['Home', 'Work', 'Ruvo AI']);
  expect(phone.added[0]?.[1]).toEqual({
    title: 'Dentist',
    start: new Date('2030-01-02T10:00:00Z'),
    end: new Date('2030-01-02T11:00:00Z'),
    notes: 'Bring the card',
  });
});

// JavaScript reads a bare date as midnight UTC, which in Los Angeles is still 16:00 on January 9.
// The expected value is local midnight, so the zones on either side of UTC catch a shift of the
// day.
test.each(['America/Los_Angeles', 'Asia/Tokyo'])('an event on a day is on that day in %s', async (zone) => {
  vi.stubEnv('TZ', zone);
  phone.calendars = [calendar('Home')];
  await run('calendar.create', { title: 'Dentist', start: '2027-01-10' });
  expect(phone.added[0]?.[1].start).toEqual(new Date(2027, 0, 10));
  vi.unstubAllEnvs();
});

test.each([1, 2, 3])('an event isn’t added once its call has ended, after wait %i', async (wait) => {
  let waits = 0;
  const call = run('calendar.create', DENTIST, () => {
    // `proceed` throws on its first, second or third call, as it would for a call that ended
    // during that wait.
    if (++waits === wait) throw new Error('timeout');
  });
  await expect(call).rejects.toThrow('timeout');
  expect(phone.added).toEqual([]);
  // By the third wait the new calendar has already been made, so it remains, but without an event.
  // Ending at an earlier wait leaves nothing behind.
  expect(phone.calendars).toHaveLength(wait === 3 ? 1 : 0);
});

test('contacts are searched by name', async () => {
  // The mocked findContacts returns its own arguments, so these lists are the query and the limit
  // it was given. A limit of 0 falls back to 20, and 3.5 is rounded down to 3.
  expect(await run('contacts.search', { query: 'Ada' })).toEqual(['Ada', 20]);
  expect(await run('contacts.search', { query: 'Ada', limit: 0 })).toEqual(['Ada', 20]);
  expect(await run('contacts.search', { query: 'Ada', limit: 3.5 })).toEqual(['Ada', 3]);
});

const at = (ageMs: number, accuracyM = 10): Position => ({
  lat: 45.5,
  lng: -73.6,
  accuracyM,
  at: phone.clock.now() - ageMs,
});

test('a position of the last minutes will do, unless a precise one is wanted', async () => {
  // Exactly five minutes old is still recent enough. One millisecond more, further down, makes the
  // verb search with balanced accuracy instead.
  phone.last = at(300_000);
  phone.found = { high: at(0, 3) };
  expect(await run('location.current')).toEqual({
    lat: 45.5,
    lng: -73.6,
    accuracyM: 10,
    at: '2029-12-31T23:55:00.000Z',
  });
  expect(await run('location.current', { precise: true })).toMatchObject({ accuracyM: 3 });
  phone.last = at(300_001);
  phone.found = { balanced: at(0, 50) };
  expect(await run('location.current')).toMatchObject({ accuracyM: 50 });
});

test('without a new position an old one is better than none', async () => {
  phone.last = at(900_000);
  const found = run('location.current');
  // Nothing is in `found`, so the search never ends by itself. After these 20 seconds the verb
  // settles for the position of 15 minutes ago, hence 23:45.
  await phone.clock.advance(8000 + 12_000);
  expect(await found).toMatchObject({ at: '2029-12-31T23:45:00.000Z' });
  phone.last = null;
  // The expectation is attached before the clock moves. Otherwise the call could reject while
  // nobody handles it.
  const lost = expect(run('location.current')).rejects.toThrow(
    'unavailable: no location fix (is Location turned on?)',
  );
  await phone.clock.advance(8000 + 12_000);
  await lost;
});

test.each([
  ['url.open', { url: ' https://ruvo.example/a ' }, 'https://ruvo.example/a'],
  ['apps.open', { app: 'maps' }, 'maps://'],
  ['apps.open', { app: 'tel:123' }, 'tel:123'],
  ['apps.open', { app: 'com.example.mail', deep_link: 'mailto:a@example.com' }, 'mailto:a@example.com'],
])('%s with %j opens %s', async (tool, args, address) => {
  expect(await run(tool, args)).toEqual({ opened: address });
  expect(opened.mock.lastCall).toEqual([address]);
});

test.each([
  ['url.open', { url: '\n JavaScript:alert(1)' }],
  ['url.open', { url: 'intent://x#Intent;end' }],
  ['apps.open', { app: 'x', deep_link: ' file:///data' }],
  ['apps.open', { app: ' content://contacts' }],
  ['apps.open', { app: 'Intent' }],
])('%s with %j opens nothing', async (tool, args) => {
  await expect(run(tool, args)).rejects.toThrow('forbidden: url scheme');
  expect(opened).not.toHaveBeenCalled();
});

test('apps, notifications and media are reached where the build can', async () => {
  const shown = [{ packageName: 'a.b' }, { packageName: 'c.d' }];
  // The mocked kit reads this at each call, so changing it later grants access without building a
  // new kit.
  let hasAccess = false;
  phone.kit = {
    openApp: async (name) => name === 'com.example.mail',
    notificationAccessGranted: () => hasAccess,
    listNotifications: async () => shown,
    nowPlaying: async () => ({ title: 'Gymnopédie' }),
    mediaControl: async () => true,
  };
  expect(await run('apps.open', { app: 'com.example.mail' })).toEqual({ opened: 'com.example.mail' });
  await expect(run('apps.open', { app: 'com.example.gone' })).rejects.toThrow(
    'not_installed: com.example.gone',
  );
  expect(await run('media.control', { action: 'toggle' })).toEqual({ ok: true, action: 'toggle' });
  await expect(run('notifications.list')).rejects.toThrow('permission_denied: notification access (');
  await expect(run('media.now_playing')).rejects.toThrow('permission_denied: notification access is');
  hasAccess = true;
  expect(await run('notifications.list', { app: 'c.d' })).toEqual([{ packageName: 'c.d' }]);
  // An empty app name means no filter, not an app without a name.
  expect(await run('notifications.list', { app: '' })).toEqual(shown);
  expect(await run('media.now_playing')).toEqual({ title: 'Gymnopédie' });
});
