// What the phone knows about its owner: events, contacts and where they are.
import { SharedObject } from './expo-classes';
import { permission } from './permissions';
import { setTimeout } from './timers';
import type { NativeModule } from './watched';

interface Event {
  id: string;
  calendarId: string;
  title: string;
  startDate: string;
  endDate: string;
  allDay: boolean;
  location: string | null;
}

/**
 * Matches the form that toISOString gives for years of four digits: UTC, with milliseconds.
 * '2024-05-01' or a time with an offset such as '+02:00' fails, and timeOf then throws instead of
 * letting Date.parse guess.
 */
const DATE = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/;

function timeOf(date: string): number {
  if (!DATE.test(date)) throw new Error(`Date '${date}' could not be parsed`);
  return Date.parse(date);
}

export function calendarModule(appName: string): NativeModule {
  const { isGranted, get, request } = permission(`Allow ${appName} to access your calendar?`, 'Allow');
  // Lives as long as this module object. Events are only ever added, so the length plus one is a
  // fresh id: the first event gets '1', the next '2'.
  const events: Event[] = [];
  // Reading and writing share this check, so getCalendars and listEvents also fail with the
  // message about writing. The callers are async, so the app sees a rejected promise, not a throw.
  const requirePermission = () => {
    if (!isGranted()) throw new Error('Write permission not found');
  };

  class Calendar extends SharedObject {
    id = '';
    title = '';
    isPrimary = false;
    allowsModifications = true;

    /**
     * Everything that can fail comes before the push, so a refused call leaves no event behind. An
     * allDay flag from the caller is dropped: each stored event has false.
     */
    async createEvent({ title, startDate, endDate, location }: Event) {
      requirePermission();
      // The numbers are thrown away. These two calls are here to reject a malformed date before it
      // is stored, since listEvents parses the stored dates again.
      timeOf(startDate);
      timeOf(endDate);
      const id = String(events.length + 1);
      const event = { id, calendarId: this.id, title, startDate, endDate, location, allDay: false };
      events.push(event);
      return Object.assign(new CalendarEvent(), event);
    }
  }
  class CalendarEvent extends SharedObject {}
  // Assigning onto an instance keeps createEvent within reach, and its this.id then gives the
  // events their calendarId.
  const make = (facts: Partial<Calendar>) => Object.assign(new Calendar(), facts);
  const calendars = [
    make({ id: '1', title: 'Holidays', allowsModifications: false }),
    make({ id: '2', title: 'Robin', isPrimary: true }),
  ];

  return {
    ExpoCalendar: Calendar,
    ExpoCalendarEvent: CalendarEvent,
    ExpoCalendarAttendee: class extends SharedObject {},
    ExpoCalendarReminder: class extends SharedObject {},
    getCalendarPermissions: get,
    requestCalendarPermissions: request,
    async getCalendars() {
      requirePermission();
      return calendars;
    },
    // Finds events that overlap the range, with both ends counted in: one from 10:00 to 11:00 is
    // found for a range that starts at 11:00. The app gets copies, so changing a result leaves the
    // stored event as it was.
    async listEvents(ids: string[], from: string, to: string) {
      requirePermission();
      return events
        .filter(({ calendarId }) => ids.includes(calendarId))
        .filter(
          ({ startDate, endDate }) => timeOf(startDate) <= timeOf(to) && timeOf(endDate) >= timeOf(from),
        )
        .map((event) => Object.assign(new CalendarEvent(), event));
    },
  };
}

const CONTACTS = [
  { id: '1', fullName: 'Ada Berg', phones: ['+1 416 555 0142'], emails: ['ada@example.com'] },
  { id: '2', fullName: 'Grace Moreau', phones: [], emails: ['grace@example.com'] },
];

/** As SQLite compares a text with a pattern. */
const isLike = (text: string, pattern: string) =>
  new RegExp(`^${pattern.replace(/%/g, '.*').replace(/_/g, '.')}$`, 'i').test(text);

export function contactsModule(appName: string): NativeModule {
  const { isGranted, get, request } = permission(`Allow ${appName} to access your contacts?`, 'Allow');
  return {
    Contact: class extends SharedObject {
      /**
       * The pattern is anchored at the end and ignores case: 'berg' finds Ada Berg, 'Ada' finds
       * nobody, and 'Ada%' finds her again. The wanted fields are ignored and full details come
       * back. Ids of phones and emails are positions within one contact, so they start at '0' for
       * each.
       */
      static async getAllDetails(_fields: string[], { name, limit }: { name: string; limit: number }) {
        if (!isGranted()) throw new Error('Missing android.permission.READ_CONTACTS permission.');
        // Nothing may follow the name that is looked for.
        return CONTACTS.filter(({ fullName }) => isLike(fullName, `%${name}`))
          .slice(0, limit)
          .map(({ phones, emails, ...contact }) => ({
            ...contact,
            phones: phones.map((number, id) => ({ id: String(id), label: 'mobile', number })),
            emails: emails.map((address, id) => ({ id: String(id), label: 'home', address })),
          }));
      }
    },
    // Only iPhones have these.
    ContactNext: undefined,
    Group: undefined,
    Container: undefined,
    getPermissionsAsync: get,
    requestPermissionsAsync: request,
  };
}

/** The one address in town. */
const HARBOUR = '12 Harbour Street';

/** Until satellites are found. */
const FIX_MS = 300;

export function locationModule(appName: string): NativeModule {
  const { isGranted, get, request } = permission(`Allow ${appName} to access this device’s location?`);
  // Stays null until getCurrentPositionAsync has finished once, and is then replaced by each later
  // fix.
  let last: { coords: object; timestamp: number } | null = null;
  const requirePermission = () => {
    if (!isGranted()) throw new Error('Not authorized to use location services');
  };
  return {
    getForegroundPermissionsAsync: get,
    requestForegroundPermissionsAsync: request,
    // Without maxAge a fix of any age will do. With 60000, one that is 61 seconds old gives null.
    // A maxAge of 0 counts as a real limit, because ?? replaces only null and undefined.
    async getLastKnownPositionAsync({ maxAge }: { maxAge?: number }) {
      requirePermission();
      return last && Date.now() - last.timestamp <= (maxAge ?? Number.MAX_VALUE) ? last : null;
    },
    async geocodeAsync(address: string) {
      requirePermission();
      return address === HARBOUR ? [{ latitude: 43.64, longitude: -79.35, altitude: 0, accuracy: 0 }] : [];
    },
    async reverseGeocodeAsync() {
      requirePermission();
      return [{ name: null, street: 'Market Square', city: 'Toronto' }];
    },
    // Permission is checked before the wait, not after it. The timestamp is taken once the wait is
    // over, so the age of a fix counts from when it was found.
    async getCurrentPositionAsync() {
      requirePermission();
      await new Promise((resolve) => setTimeout(resolve, FIX_MS));
      last = { coords: { latitude: 43.65, longitude: -79.38, accuracy: 12 }, timestamp: Date.now() };
      return last;
    },
  };
}
