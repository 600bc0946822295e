// Ready-made automations to begin with. Nothing of them is sent before somebody saves one.

import type { AutomationInput } from '@ruvo/protocol/time/automation-bodies';
import type { IconName } from '#/design/icons/Icon';
import { deviceZone } from '#/features/time/device-zone';
import { tr } from '#/i18n/lookup';
import { clock } from '#/platform/clock';

/** An example: whoever wants to know of a price names the page themselves. */
export const PRODUCT_PAGE = 'https://shop.example.com/product';

/**
 * How far ahead the simple reminder is set.
 */
const HOUR_MS = 3_600_000;

export interface AutomationTemplate {
  /**
   * `templateFor` takes the first match, so keys must stay unique.
   */
  key: string;
  /** Is translated where it shows. */
  name: string;
  icon: IconName;
  /**
   * `kind` decides which words the action holds: a prompt for the assistant or the text of a
   * reminder. A draft has no `id`, and by that `begin` takes it for a new automation.
   */
  draft: Pick<AutomationInput, 'name' | 'trigger'> &
    ({ kind: 'agent'; action: Action<'prompt'> } | { kind: 'reminder'; action: Action<'text'> });
}

/**
 * `Words` names the one field that holds the words, so a reminder's action can't be built with a
 * prompt by mistake.
 */
type Action<Words extends string> = Record<Words, string> & { deliver: 'app'; silentOk: true };

/**
 * `tr` runs when a template is built, not when the module loads, so the words follow the language
 * of that moment. `as const` keeps `kind` a literal, which the union in `draft` needs.
 */
const task = (prompt: string) =>
  ({ kind: 'agent', action: { prompt: tr(prompt), deliver: 'app', silentOk: true } }) as const;
const reminder = (text: string) =>
  ({ kind: 'reminder', action: { text: tr(text), deliver: 'app', silentOk: true } }) as const;

/** In the reader's language: what is saved of them is theirs. The last one reminds an hour from now. */
export function templates(): AutomationTemplate[] {
  // Read anew at each call, so a phone that has changed its zone gets templates for the new one.
  const tz = deviceZone();
  // Returns an object with just `trigger`, to be spread into a draft. The times are wall-clock
  // times in `tz`: "0 9 * * 1-5" is 9:00 from Monday to Friday.
  const cron = (cron: string) => ({ trigger: { type: 'cron', cron, tz } }) as const;
  // `name` stays untranslated for the place that shows it, while `draft.name` is translated here
  // because it fills the form. Schedules needn't fit the form's fields: "0 10 1 * *", the first of
  // each month at 10:00, opens as "other" and is kept whole.
  return [
    {
      key: 'morning_brief',
      name: 'Morning brief',
      icon: 'sunny-outline',
      draft: {
        name: tr('Morning brief'),
        ...cron('0 8 * * *'),
        ...task(
          'Give me a short brief for today: my events, the top todos, anything urgent in my inbox, and the weather.',
        ),
      },
    },
    {
      key: 'inbox_triage',
      name: 'Inbox triage at 9',
      icon: 'mail-outline',
      draft: {
        name: tr('Inbox triage'),
        ...cron('0 9 * * 1-5'),
        ...task(
          'Go through my new email since yesterday. Tell me what needs a reply today and draft the replies; skip newsletters.',
        ),
      },
    },
    {
      key: 'bill_due',
      name: 'Bill due reminder',
      icon: 'card-outline',
      draft: {
        name: tr('Pay the bill'),
        ...cron('0 10 1 * *'),
        ...reminder('Your bill is due. Pay it today.'),
      },
    },
    {
      key: 'price_drop',
      name: 'Price drop watch',
      icon: 'pricetag-outline',
      draft: {
        name: tr('Price drop watch'),
        trigger: { type: 'web_change', url: PRODUCT_PAGE, priceBelow: 100, everyMin: 60, tz },
        ...task('The price dropped. Tell me the new price and the link.'),
      },
    },
    {
      key: 'meeting_brief',
      name: 'Before every meeting, brief me',
      icon: 'people-outline',
      draft: {
        name: tr('Meeting brief'),
        trigger: {
          type: 'calendar_relative',
          offsetMin: -15,
          anchor: 'start',
          filter: { externalAttendees: true },
          tz,
        },
        ...task(
          'Brief me on this meeting: who is coming, what we last discussed, and what I should prepare.',
        ),
      },
    },
    {
      key: 'weekly_review',
      name: 'Weekly review Friday 5pm',
      icon: 'calendar-outline',
      draft: {
        name: tr('Weekly review'),
        ...cron('0 17 * * 5'),
        ...task(
          'Review my week: what got done, what slipped, and propose the top 3 priorities for next week.',
        ),
      },
    },
    {
      key: 'reminder',
      name: 'Simple reminder',
      icon: 'alarm-outline',
      draft: {
        name: tr('Reminder'),
        trigger: { type: 'at', at: new Date(clock.now() + HOUR_MS).toISOString(), tz },
        ...reminder(''),
      },
    },
  ];
}

/**
 * Builds the whole list again at each call, so two calls with one key give different objects, and
 * the reminder's time moves on with the clock. An unknown or undefined key gives null.
 */
export const templateFor = (key: string | undefined): AutomationTemplate | null =>
  templates().find((template) => template.key === key) ?? null;
