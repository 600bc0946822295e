import type { Automation } from '@ruvo/protocol/time/automations';
import { distanceM, type LatLng } from '../places/distance';

export interface LocationSignal {
  automationId: string;
  on: 'arrive' | 'leave';
}

interface Fix extends LatLng {
  accuracyM?: number | null;
}

/** Whether the phone was in the place of each automation. Where it was is unknown once that has another place. */
export type Inside = Readonly<Record<string, boolean>>;

const RADIUS_M = 150;
const COARSE_M = 100;

/** Which places the phone has come to or left. Where it was before must be known for that. */
export function locationTransitions(
  automations: readonly Automation[],
  fix: Fix,
  before: Inside,
): { signals: LocationSignal[]; inside: Inside } {
  const signals: LocationSignal[] = [];
  const inside = new Map<string, boolean>();
  for (const { id, state, trigger } of automations) {
    if (state !== 'active' || trigger.type !== 'location') continue;
    const { lat, lng, radiusM } = trigger.place;
    const radius = radiusM ?? RADIUS_M;
    const key = [id, lat, lng, radius].join(' ');
    const was = Object.hasOwn(before, key) ? before[key] : undefined;
    const isCoarse = (fix.accuracyM ?? 0) > Math.max(radius, COARSE_M);
    const is = isCoarse ? was : distanceM(fix, trigger.place) <= radius;
    if (is === undefined) continue;
    inside.set(key, is);
    const on = is ? 'arrive' : 'leave';
    if (was !== undefined && was !== is && trigger.on === on) signals.push({ automationId: id, on });
  }
  return { signals, inside: Object.fromEntries(inside) };
}
