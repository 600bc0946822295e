import {
  CalendarAccessLevel,
  createCalendar,
  EntityTypes,
  type ExpoCalendar,
  getCalendarPermissions,
  getCalendars,
  getDefaultCalendarSync,
  listEvents,
  requestCalendarPermissions,
} from 'expo-calendar';
import { Platform } from 'react-native';
import type { CalendarEvent, PhoneCalendar } from './phone-data';

/** Asks for the permission to read and write, unless the phone's owner has answered before. */
export const askForCalendar = async (): Promise<boolean> => (await requestCalendarPermissions()).granted;

/** Asks nobody. */
export const mayReadCalendar = async (): Promise<boolean> => (await getCalendarPermissions()).granted;

export async function eventCalendars(): Promise<PhoneCalendar[]> {
  const calendars = await getCalendars(EntityTypes.EVENT);
  const usual = usualCalendar();
  return calendars.map((calendar) => {
    const described = describe(calendar);
    return calendar.id === usual ? { ...described, isPrimary: true } : described;
  });
}

/** No calendar of an iPhone is the primary one, but its owner has set one for new events. */
function usualCalendar(): string | undefined {
  if (Platform.OS !== 'ios') return undefined;
  try {
    return getDefaultCalendarSync().id;
  } catch {
    return undefined;
  }
}

/** Those that `calendars` hold in this time, however often each repeats. */
export async function eventsBetween(
  calendars: PhoneCalendar[],
  from: Date,
  to: Date,
): Promise<CalendarEvent[]> {
  const ids = calendars.map(({ id }) => id);
  return (await listEvents(ids, from, to)).map((event) => ({
    id: event.id,
    calendarId: event.calendarId,
    title: event.title,
    start: new Date(event.startDate),
    end: new Date(event.endDate),
    allDay: event.allDay,
    location: event.location || null,
  }));
}

/** Makes a calendar that stays on this phone. */
export const addCalendar = async (title: string, name: string, color: string): Promise<PhoneCalendar> =>
  describe(
    await createCalendar({
      title,
      name,
      color,
      entityType: EntityTypes.EVENT,
      source: { name: title, type: 'LOCAL', isLocalAccount: true },
      ownerAccount: title,
      accessLevel: CalendarAccessLevel.OWNER,
    }),
  );

const describe = (calendar: ExpoCalendar): PhoneCalendar => ({
  id: calendar.id,
  title: calendar.title,
  isPrimary: calendar.isPrimary ?? false,
  takesEvents: calendar.allowsModifications,
  add: async ({ start, end, ...texts }) =>
    (await calendar.createEvent({ ...texts, startDate: start, endDate: end })).id,
});
