// What a press on "minus" or "plus" makes of a setting.

import { DAY_MIN, hmToMin } from '@ruvo/client/time/days';
import type { CalendarSettings } from '@ruvo/protocol/time/calendar';
import type { CalendarSettingsPatch } from '@ruvo/protocol/time/calendar-bodies';
import { clamp } from '@ruvo/protocol/values/clamp';

type Step = 1 | -1;

const WORK_STEP = 30;
/**
 * 1410 minutes, which is 23:30, the last half hour mark of the day.
 */
const LATEST_END = 23.5 * 60;
/**
 * The brief wraps around: 00:00 less 15 is -15, and a day's 1440 added gives 1425, or 23:45.
 * Without that addition the remainder would stay negative.
 */
const BRIEF_STEP = 15;

/**
 * The second argument is used when the stored text isn't a time.
 */
export const workStartOf = ({ workStart }: CalendarSettings) => hmToMin(workStart, 9 * 60);
export const workEndOf = ({ workEnd }: CalendarSettings) => hmToMin(workEnd, 17 * 60);
export const briefAtOf = ({ morningBriefAt }: CalendarSettings) => hmToMin(morningBriefAt, 8 * 60);

const two = (value: number) => String(value).padStart(2, '0');
const asTime = (minutes: number) => `${two(Math.floor(minutes / 60))}:${two(minutes % 60)}`;

/**
 * The start stays at least 30 minutes before the end: with an end of 17:00, a press on plus at
 * 16:30 changes nothing.
 */
export const stepWorkStart = (now: CalendarSettings, step: Step): CalendarSettingsPatch => ({
  workStart: asTime(clamp(workStartOf(now) + step * WORK_STEP, 0, workEndOf(now) - WORK_STEP)),
});

export const stepWorkEnd = (now: CalendarSettings, step: Step): CalendarSettingsPatch => ({
  workEnd: asTime(clamp(workEndOf(now) + step * WORK_STEP, workStartOf(now) + WORK_STEP, LATEST_END)),
});

/**
 * The present value decides the step: 45 goes up to 60, but 60 goes down to 30. The result stays
 * within 5 and 480.
 */
export function stepLength({ defaultDurationMin: now }: CalendarSettings, step: Step): CalendarSettingsPatch {
  return { defaultDurationMin: clamp(now + step * (now >= 60 ? 30 : 15), 5, 480) };
}

/** Past midnight it begins anew. */
export const stepBrief = (now: CalendarSettings, step: Step): CalendarSettingsPatch => ({
  morningBriefAt: asTime((briefAtOf(now) + step * BRIEF_STEP + DAY_MIN) % DAY_MIN),
});
