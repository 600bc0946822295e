// What goes with a step that is taken back, beside its own work: people go on with what the assistant has made for them.

import { eventSpan } from '@ruvo/client/time/day-layout';
import { parseInstanceId, seriesOf } from '@ruvo/client/time/event-series';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import type { Automation } from '@ruvo/protocol/time/automations';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { isText, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { automations } from '#/features/time/automations';
import { eventOrSeries, eventsNear, isSeries } from '#/features/time/read-events';
import { tr, trf } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { isTime, timeOf } from './time-result';

type Step = Pick<ToolStep, 'name' | 'args' | 'result'>;

/** Otherwise it has changed something that was there before. */
const hasCreated = ({ name }: Step) => name.includes('_create');

/** Tells which texts others have written: the step has never had them. */
function addedTo({ args, result }: Step) {
  const had = JSON.stringify([args, result?.json]);
  return (text: unknown) => isText(text) && !had.includes(JSON.stringify(text.trim()).slice(1, -1));
}

const isOther = (told: unknown, now: unknown) => isText(told) && told !== now;

/** Whether others have renamed it, or written something into it. */
function isRewritten({ title, notes, location, attendees }: CalendarEvent, step: Step): boolean {
  const guests = attendees.filter(({ self, organizer }) => !self && !organizer);
  const texts = [notes, location, ...guests.map(({ email }) => email)];
  const told = recordOf(recordOf(step.result?.json).event);
  return isOther(told.title, title) || (hasCreated(step) && texts.some(addedTo(step)));
}

export function isEventChanged(event: CalendarEvent, step: Step): boolean {
  const { start, end } = recordOf(recordOf(step.result?.json).event);
  const span = eventSpan(event);
  // Days may be told as they are, or by some midnight.
  const isMoved = (told: unknown, ...now: number[]) => isTime(told) && !now.includes(timeOf(told));
  const isAdded = addedTo(step);
  return (
    isRewritten(event, step) ||
    isMoved(start, span.start, Date.parse(event.start)) ||
    isMoved(end, span.end, Date.parse(event.end)) ||
    (isSeries(event) && !!event.recurrence?.some((rule) => isAdded(rule.replace('RRULE:', ''))))
  );
}

/** So many days before and after today, people may have changed single ones of a row. */
const SINGLE_DAYS = 60;

/** One of the row that isn't like the others any more. */
async function changedInRow({ id, start }: CalendarEvent, step: Step): Promise<CalendarEvent | undefined> {
  const middle = new Date(Math.max(clock.now(), Date.parse(start))).toISOString();
  const near = await eventsNear({ start: middle, end: middle }, SINGLE_DAYS);
  return near.find(
    (event) =>
      seriesOf(event) === id &&
      (isRewritten(event, step) ||
        (event.originalStart && Date.parse(event.originalStart) !== Date.parse(event.start))),
  );
}

export function isAutomationChanged({ name, trigger, triggerText, action }: Automation, step: Step): boolean {
  const { automation, nextRuns } = recordOf(step.result?.json);
  const told = recordOf(automation);
  const runs = listOf(nextRuns).map((at) => Date.parse(String(at)));
  // A single time is told in other words than it is kept.
  const isMoved =
    trigger.type === 'at'
      ? runs.length > 0 && !runs.includes(Date.parse(trigger.at))
      : isOther(told.when, triggerText);
  const texts = hasCreated(step) ? [action.prompt, action.text] : [];
  return isOther(told.name, name) || isMoved || texts.some(addedTo(step));
}

/** Says what goes with an event, unless it still is what the step has made. */
export async function eventLoss(id: string, step: Step): Promise<string | null> {
  // With the first of a row, all of them go.
  const row = hasCreated(step) ? parseInstanceId(id)?.masterId : undefined;
  const there = await Promise.all([row, id].map((id) => (id ? eventOrSeries(id) : undefined)));
  const series = hasCreated(step) ? there.find((event) => event && isSeries(event)) : undefined;
  const changed =
    there.find((event) => event && isEventChanged(event, step)) ??
    (series && (await changedInRow(series, step)));
  return changed ? lossText(changed.title || tr('Event'), step, series !== undefined) : null;
}

export async function automationLoss(id: string, step: Step): Promise<string | null> {
  await automations.reloadOne(id);
  const now = automations.find(id);
  return now && isAutomationChanged(now, step) ? lossText(now.name, step) : null;
}

function lossText(name: string, step: Step, isSeries = false): string {
  if (!hasCreated(step)) return trf('"{name}" will be as it was before, without later changes.', { name });
  return isSeries
    ? trf('"{name}" will be deleted, with every event in the series.', { name })
    : trf('"{name}" will be deleted, with everything that was added to it.', { name });
}
