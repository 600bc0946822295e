import { addDays } from '@ruvo/client/time/days';
import { readSimpleCron } from '@ruvo/client/time/simple-cron';
import { fmtDateTime, fmtWeekday } from '@ruvo/client/time/time-formats';
import { fmtMinutes } from '@ruvo/client/time/time-of-day';
import type { Automation } from '@ruvo/protocol/time/automations';
import type { Trigger } from '@ruvo/protocol/time/triggers';
import { joined } from '#/i18n/joined';
import { currentLocale, tr, trf } from '#/i18n/lookup';
import { otherZone } from './device-zone';

/** When an automation runs, in words. The service writes English, and a single time as machines do. */
export function whenText({ trigger, triggerText }: Automation): string {
  if (trigger.type === 'at') return fmtDateTime(Date.parse(trigger.at));
  const text = currentLocale() === 'en' ? triggerText : (translated(trigger) ?? triggerText);
  return joined(text, hasHour(trigger) && otherZone(trigger.tz));
}

/** Those that come every hour, or at all hours, are the same everywhere. */
const hasHour = (trigger: Trigger) =>
  trigger.type === 'rrule' || (trigger.type === 'cron' && !/^\s*\S+\s+\*/.test(trigger.cron));

/** What most schedules say. */
function translated(trigger: Trigger): string | undefined {
  switch (trigger.type) {
    case 'cron': {
      const daily = readSimpleCron(trigger.cron);
      return daily ? joined(daysText(daily.days), fmtMinutes(daily.timeMin)) : undefined;
    }
    case 'every': {
      const { minutes } = trigger;
      const isWhole = minutes % 60 === 0;
      return joined(
        tr('Interval'),
        trf(isWhole ? '{n} h' : '{n} min', { n: isWhole ? minutes / 60 : minutes }),
      );
    }
    case 'location':
      return joined(tr(trigger.on === 'arrive' ? 'When I arrive' : 'When I leave'), trigger.place.name);
  }
}

/** At noon, it is one in the next time zones as well. */
const SUNDAY = new Date(2026, 10, 1, 12).getTime();

function daysText(days: 'all' | 'weekdays' | number): string {
  if (days === 'all') return tr('Every day');
  return days === 'weekdays' ? tr('Weekdays') : fmtWeekday(addDays(SUNDAY, days), undefined, 'long');
}
