import { fmtDays, fmtLongDay, fmtTimeRange } from '@ruvo/client/time/time-formats';
import { joined } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';

/** When an event begins and ends, in words. */
export const whenOf = ({ start, end, allDay }: { start: number; end: number; allDay: boolean }): string =>
  allDay ? joined(fmtDays(start, end), tr('All day')) : joined(fmtLongDay(start), fmtTimeRange(start, end));
