/*
 * Checks which run times `comingRuns` gives, with and without a known automation.
 */
import type { Automation } from '@ruvo/protocol/time/automations';
import { expect, test } from 'vitest';
import { comingRuns } from './coming-runs';

const HOUR = 3_600_000;
const now = Date.now();
const [past, next, later] = [now - HOUR, now + HOUR, now + 2 * HOUR];

const automation = (nextRunAt: number, state = 'active') =>
  ({
    state,
    nextRunAt: new Date(nextRunAt).toISOString(),
    trigger: { type: 'every', minutes: 60 },
  }) as Automation;

// The past time drops out at once. A next run moved by 5 ms no longer matches the told one, so all
// three are worked out anew, an hour apart. A paused automation has none.
test('what was told of the next runs holds until they have passed or are planned anew', () => {
  const told = [past, next, later];
  expect(comingRuns(undefined, told)).toEqual([next, later]);
  expect(comingRuns(automation(next), told)).toEqual([next, later]);
  const moved = next + 5;
  expect(comingRuns(automation(moved), told)).toEqual([moved, moved + HOUR, moved + 2 * HOUR]);
  expect(comingRuns(automation(next, 'paused'), told)).toEqual([]);
});
