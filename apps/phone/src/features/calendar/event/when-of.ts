import { fmtDatedDay, fmtDays, fmtTimeRange } from '@ruvo/client/time/time-formats';
import { joined } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import { clock } from '#/platform/clock';

/** When an event begins and ends, in words. */
export const whenOf = ({ start, end, allDay }: { start: number; end: number; allDay: boolean }): string =>
  allDay
    ? joined(fmtDays(start, end, undefined, clock.now()), tr('All day'))
    : joined(fmtDatedDay(start, clock.now()), fmtTimeRange(start, end));
