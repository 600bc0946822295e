import { type AgeUnit, relativeFromNow } from '@ruvo/client/time/time-formats';
import type { Automation } from '@ruvo/protocol/time/automations';
import { tr, trf, trn } from '#/i18n/lookup';
import { numberLocale } from '#/i18n/number-text';
import { clock } from '#/platform/clock';

const AHEAD = {
  minute: 'one:in {n} minute|other:in {n} minutes',
  hour: 'one:in {n} hour|other:in {n} hours',
  day: 'one:in {n} day|other:in {n} days',
};

const ahead = (count: number, unit: AgeUnit) => (count > 0 ? trn(count, AHEAD[unit]) : tr('now¦soon'));

/** "Next in 2 hr."; nothing while it doesn't run. */
export function nextRunText({ state, nextRunAt }: Automation): string | null {
  if (state !== 'active' || !nextRunAt) return null;
  // One whose time has come may not have been told of yet.
  const [now, next] = [clock.now(), Date.parse(nextRunAt)];
  return trf('Next {when}', { when: relativeFromNow(Math.max(now, next), now, numberLocale(), ahead) });
}
