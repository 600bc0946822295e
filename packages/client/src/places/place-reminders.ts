// Reminders of a place, and what is kept of them on this device. Places never leave it.

import { clamp } from '@ruvo/protocol/values/clamp';
import { isPlainRecord, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { distanceM, type LatLng } from './distance';

export interface PlacePrefs {
  placeReminders: boolean;
  leaveNudges: boolean;
  /** Minutes to spare. */
  bufferMin: number;
}

export interface PlaceReminder extends LatLng {
  id: string;
  text: string;
  placeName: string;
  radiusM: number;
  /** On every visit. */
  repeat: boolean;
  lastFiredAt: number | null;
  doneAt: number | null;
  /** When it was written or reopened. At its place it has nothing to say yet: it waits for the next visit. */
  waitsSince: number | null;
}

export const DEFAULT_PREFS: PlacePrefs = { placeReminders: false, leaveNudges: false, bufferMin: 10 };
export const RADIUS_CHOICES = [100, 250, 500] as const;
export const BUFFER_CHOICES = [5, 10, 15, 20] as const;
export const REPEAT_COOLDOWN_MS = 6 * 3_600_000;
/** A place that is known less exactly reminds of nothing. */
export const MAX_FIX_ACCURACY_M = 200;

const finite = (value: unknown): number | null => (Number.isFinite(value) ? (value as number) : null);

export function sanitizePrefs(stored: unknown): PlacePrefs {
  const { placeReminders, leaveNudges, bufferMin } = recordOf(stored);
  const isGiven = typeof bufferMin === 'number' || (typeof bufferMin === 'string' && bufferMin.trim() !== '');
  const minutes = isGiven ? finite(Number(bufferMin)) : null;
  return {
    placeReminders: placeReminders === true,
    leaveNudges: leaveNudges === true,
    bufferMin: minutes === null ? DEFAULT_PREFS.bufferMin : clamp(Math.round(minutes), 0, 60),
  };
}

/** What isn't whole is dropped. */
export const sanitizeReminders = (stored: unknown): PlaceReminder[] =>
  listOf(stored).flatMap((entry) => {
    if (!isPlainRecord(entry)) return [];
    const { id, text, placeName, radiusM, repeat, lastFiredAt, doneAt, waitsSince } = entry;
    const [lat, lng] = [finite(entry.lat), finite(entry.lng)];
    if (typeof id !== 'string' || typeof text !== 'string' || lat === null || lng === null) return [];
    return [
      {
        id,
        text,
        placeName: typeof placeName === 'string' ? placeName : 'this place',
        lat,
        lng,
        radiusM: clamp(finite(radiusM) ?? 250, 50, 2000),
        repeat: repeat === true,
        lastFiredAt: finite(lastFiredAt),
        doneAt: finite(doneAt),
        waitsSince: finite(waitsSince),
      },
    ];
  });

/** 0, 0 is what a phone says that doesn't know. */
export const validCoords = (point: LatLng | null | undefined): point is LatLng =>
  !!point && Math.abs(point.lat) <= 90 && Math.abs(point.lng) <= 180 && (point.lat !== 0 || point.lng !== 0);

const isRested = (since: number | null, now: number) => since === null || now - since >= REPEAT_COOLDOWN_MS;

export function dueReminders(
  reminders: readonly PlaceReminder[],
  here: LatLng,
  accuracyM: number | null,
  now: number,
): PlaceReminder[] {
  if (!validCoords(here) || (accuracyM ?? 0) > MAX_FIX_ACCURACY_M) return [];
  return reminders.filter((reminder) => {
    const { doneAt, radiusM, lastFiredAt, waitsSince, repeat } = reminder;
    const isNext =
      (lastFiredAt === null || repeat) && [lastFiredAt, waitsSince].every((at) => isRested(at, now));
    return doneAt === null && isNext && distanceM(here, reminder) <= radiusM;
  });
}

/** Who has surely left a place comes to it anew. */
export const markLeft = (reminders: readonly PlaceReminder[], here: LatLng, accuracyM: number | null) =>
  reminders.map((reminder) =>
    reminder.waitsSince !== null && distanceM(here, reminder) > reminder.radiusM + (accuracyM ?? 0)
      ? { ...reminder, waitsSince: null }
      : reminder,
  );

/** Those that remind once are done then. */
export const markFired = (reminders: readonly PlaceReminder[], ids: readonly string[], at: number) =>
  reminders.map((reminder) =>
    ids.includes(reminder.id)
      ? { ...reminder, lastFiredAt: at, doneAt: reminder.repeat ? null : at }
      : reminder,
  );
