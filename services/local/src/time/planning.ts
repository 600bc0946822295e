// When automations are due, which the assistant may set up as well as its user.

import { setTimeout } from 'node:timers/promises';
import { nextTriggerRuns } from '@ruvo/client/time/next-runs';
import { AutomationInput } from '@ruvo/protocol/time/automation-bodies';
import type { Automation, AutomationOccurrence } from '@ruvo/protocol/time/automations';
import { describeTrigger } from '@ruvo/protocol/time/describe-trigger';
import type { Trigger } from '@ruvo/protocol/time/triggers';
import { ownState } from '../own-state';
import type { Account, World } from '../world';
import { inZone } from './in-zone';
import { timesOf } from './repeats';
import { type KeptAutomation, newId, type TimeRecords, timeOf } from './time-records';

/**
 * A leap year in full: with 365 days, a yearly time that has just passed could find its next one
 * out of reach.
 */
const YEAR_MS = 366 * 24 * 3_600_000;
const SHOWN_RUNS = 5;
const LISTED_RUNS = 200;

/** What happens when one is due. */
export const dueIn = ownState((_world: World) => ({
  // Does nothing by itself. waitForNext looks it up when a run is due, so a function put here
  // later still counts.
  fire: (_account: Account, _kept: KeptAutomation) => {},
}));

/** When it fires next, as far as a clock can tell. */
export const nextRuns = (trigger: Trigger, from = Date.now(), count = SHOWN_RUNS): number[] =>
  inZone(trigger.tz, () =>
    trigger.type === 'rrule'
      ? timesOf([trigger.rrule], Date.parse(trigger.dtstart), from + YEAR_MS)
          .filter((time) => time > from)
          .slice(0, count)
      : nextTriggerRuns(trigger, from, count),
  );

/** The planned runs that stand in the calendar. */
export function occurrencesOf(
  { automations }: TimeRecords,
  from: number,
  to: number,
): AutomationOccurrence[] {
  return [...automations.values()].flatMap(({ record: { id, name, trigger, state, showOnCalendar } }) => {
    if (state !== 'active' || !showOnCalendar) return [];
    // Runs are shown from now on, even if the range begins earlier: what has passed is no longer
    // planned.
    return nextRuns(trigger, Math.max(from, Date.now()), LISTED_RUNS)
      .filter((time) => time < to)
      .map((time) => ({ automationId: id, name, at: new Date(time).toISOString() }));
  });
}

export function createAutomation({ automations }: TimeRecords, input: AutomationInput): KeptAutomation {
  // `paused` is taken out here, as the record keeps it as its state.
  const { paused, ...fields } = AutomationInput.parse(input);
  // The order matters: input may replace what stands above the spread fields, but not the id,
  // state and counters below them.
  const record = {
    icon: null,
    showOnCalendar: true,
    color: null,
    maxRuns: null,
    catchUp: true,
    ...fields,
    id: newId('aut'),
    triggerText: '',
    nextRunAt: null,
    state: paused ? 'paused' : 'active',
    lastRunAt: null,
    lastStatus: null,
    lastSummary: null,
    error: null,
    runCount: 0,
  } as Automation;
  // Not planned yet: until plan() is called, it has no next run and no timer.
  const kept = { record, runs: [] };
  automations.set(record.id, kept);
  return kept;
}

/**
 * One that isn't active gets null for its next run, and so waitForNext sets no timer for it.
 */
function planned({ trigger, state }: Automation) {
  // Of an interval that begins now, the first time has gone.
  const [next] = state === 'active' ? nextRuns(trigger, Date.now(), 2) : [];
  return {
    triggerText: inZone(trigger.tz, () => describeTrigger(trigger)) ?? '',
    nextRunAt: next === undefined ? null : new Date(next).toISOString(),
  };
}

/** As the assistant tells its user. */
export const whenOf = ({ trigger, triggerText }: Automation): string =>
  trigger.type === 'at'
    ? new Date(trigger.at).toLocaleString('en', {
        dateStyle: 'long',
        timeStyle: 'short',
        timeZone: trigger.tz,
      })
    : triggerText;

/** Plans it anew, and tells all devices. */
export function plan(world: World, account: Account, kept: KeptAutomation): Automation {
  // The record is replaced while `kept` stays the same object, which waitForNext relies on. This
  // must come first, as the wait reads the new nextRunAt.
  kept.record = { ...kept.record, ...planned(kept.record) };
  void waitForNext(world, account, kept);
  account.announce('automation.changed', { id: kept.record.id });
  return kept.record;
}

/** Timers can't wait for longer. */
const LONGEST_WAIT_MS = 2 ** 31 - 1;

async function waitForNext(world: World, account: Account, kept: KeptAutomation) {
  // Planning anew ends the wait before it, so that an automation has one timer at most.
  kept.waiting?.abort();
  const waiting = new AbortController();
  kept.waiting = waiting;
  const { id, nextRunAt } = kept.record;
  const ms = Date.parse(nextRunAt ?? '') - Date.now();
  // Asked as "not less", since without a next run `ms` is NaN, for which every comparison is
  // false. So this returns for no next run as well as for one too far off, which Node would
  // otherwise fire almost at once.
  if (!(ms < LONGEST_WAIT_MS)) return;
  const signal = AbortSignal.any([waiting.signal, world.ended]);
  // An aborted wait rejects, which counts as not due. Without `ref: false`, the timer would keep
  // the process alive.
  const isDue = await setTimeout(ms, true, { signal, ref: false }).catch(() => false);
  // The automation may have been deleted or replaced during the wait: then nothing fires.
  if (isDue && timeOf(account).automations.get(id) === kept) dueIn(world).fire(account, kept);
}
