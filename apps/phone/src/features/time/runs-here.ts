import { nextTriggerRuns } from '@ruvo/client/time/next-runs';
import type { Trigger } from '@ruvo/protocol/time/triggers';
import { deviceZone } from './device-zone';

/** When a trigger fires after a time, as far as the phone can tell: it reads clocks of its own zone only. */
export const runsHere = (trigger: Trigger, after: number, count: number): number[] =>
  trigger.type === 'cron' && trigger.tz && trigger.tz !== deviceZone()
    ? []
    : nextTriggerRuns(trigger, after, count);
