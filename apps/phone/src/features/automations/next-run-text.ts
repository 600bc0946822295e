import { relativeFromNow } from '@ruvo/client/time/time-formats';
import type { Automation } from '@ruvo/protocol/time/automations';
import { currentLocale, trf } from '#/i18n/lookup';
import { clock } from '#/platform/clock';

/** "Next in 2 hr."; nothing while it doesn't run. */
export const nextRunText = ({ state, nextRunAt }: Automation): string | null =>
  state === 'active' && nextRunAt
    ? trf('Next {when}', { when: relativeFromNow(Date.parse(nextRunAt), clock.now(), currentLocale()) })
    : null;
