// When to leave for what comes next. The way is estimated, without roads and traffic.

import { distanceM, type LatLng } from './distance';
import { validCoords } from './place-reminders';

/** An event of the calendar with its place. */
export interface NudgeEvent {
  id: string;
  title: string;
  startMs: number;
  allDay: boolean;
  coords: LatLng | null;
}

interface TravelEstimate {
  minutes: number;
  mode: 'walk' | 'drive';
  distanceKm: number;
}

export interface LeaveNudge {
  /**
   * Joined from id and start, so an event that is moved to another time gets a new key.
   */
  key: string;
  eventId: string;
  title: string;
  fireAt: number;
  leaveBy: number;
  startMs: number;
  estimate: TravelEstimate;
  /** It is time already. */
  late: boolean;
}

export const MAX_NUDGES = 8;
export const NUDGE_HORIZON_MS = 24 * 3_600_000;
const LATE_NUDGE_MS = 5000;

/** Ways wind. */
const ROAD_FACTOR = 1.35;
const WALK_KM = 1.2;
const WALK_KMH = 4.8;
const PARKING_MIN = 4;
/** Nobody has to leave for what is next door. */
const NEAR_KM = 0.15;

const drivingKmh = (km: number) => (km < 5 ? 24 : km < 25 ? 38 : 60);

/**
 * The straight distance is stretched by the road factor before a mode is chosen. 1000 m become
 * 1.35 km, above the walking limit, so it is a drive: 3.4 minutes at 24 km/h, rounded up to 4,
 * plus 4 for parking, makes 8.
 */
export function estimateTravel(from: LatLng, to: LatLng): TravelEstimate {
  const distanceKm = (distanceM(from, to) / 1000) * ROAD_FACTOR;
  if (distanceKm <= WALK_KM) {
    // Rounding up alone would give 0 minutes between two equal points.
    return { mode: 'walk', distanceKm, minutes: Math.max(1, Math.ceil((distanceKm / WALK_KMH) * 60)) };
  }
  const minutes = Math.ceil((distanceKm / drivingKmh(distanceKm)) * 60) + PARKING_MIN;
  return { mode: 'drive', distanceKm, minutes };
}

export function planLeaveNudges(
  events: readonly NudgeEvent[],
  here: LatLng,
  bufferMin: number,
  now: number,
): LeaveNudge[] {
  if (!validCoords(here)) return [];
  return events
    .flatMap(({ id, title, startMs, allDay, coords }) => {
      // An event that starts right now is left out; one exactly at the horizon still counts.
      if (allDay || !validCoords(coords) || startMs <= now || startMs > now + NUDGE_HORIZON_MS) return [];
      const estimate = estimateTravel(here, coords);
      if (estimate.distanceKm < NEAR_KM) return [];
      const leaveBy = startMs - (estimate.minutes + bufferMin) * 60_000;
      const late = leaveBy <= now;
      // `leaveBy` keeps the computed moment even when it is past; only the firing time moves to
      // just after now.
      const fireAt = late ? now + LATE_NUDGE_MS : leaveBy;
      return [{ key: `${id}@${startMs}`, eventId: id, title, fireAt, leaveBy, startMs, estimate, late }];
    })
    .sort((a, b) => a.fireAt - b.fireAt)
    .slice(0, MAX_NUDGES);
}
