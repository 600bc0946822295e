import { fmtDateTime } from '@ruvo/client/time/time-formats';
import type { Automation } from '@ruvo/protocol/time/automations';

/** When an automation runs, in words. The service writes a single time as machines do. */
export const whenText = ({ trigger, triggerText }: Automation) =>
  trigger.type === 'at' ? fmtDateTime(Date.parse(trigger.at)) : triggerText;
