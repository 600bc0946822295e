import type { Automation } from '@ruvo/protocol/time/automations';
import { isTimeTrigger } from '@ruvo/protocol/time/triggers';

interface RunTone {
  label: string;
  tone: 'ok' | 'dim' | 'warn' | 'bad' | 'busy';
}

const TONES = new Map<string, RunTone>([
  ['ok', { label: 'Done', tone: 'ok' }],
  ['silent', { label: 'Nothing new', tone: 'dim' }],
  ['needs_input', { label: 'Needs you', tone: 'warn' }],
  ['failed', { label: 'Failed', tone: 'bad' }],
  ['missed', { label: 'Missed', tone: 'warn' }],
  ['skipped', { label: 'Skipped', tone: 'dim' }],
  ['cancelled', { label: 'Stopped', tone: 'dim' }],
]);

/** How a run's status is shown. What isn't known yet is still running. */
export const runTone = (status?: string | null): RunTone | null =>
  status ? (TONES.get(status) ?? { label: 'Running', tone: 'busy' }) : null;

export const needsAttention = ({ state, lastStatus }: Automation) =>
  state === 'error' || lastStatus === 'needs_input' || lastStatus === 'failed';

/** It fires at a time, and not when something happens. */
export const isScheduled = ({ trigger }: Automation) => isTimeTrigger(trigger.type);
