import type { Automation } from '@ruvo/protocol/time/automations';
import { runsHere } from '#/features/time/runs-here';
import { clock } from '#/platform/clock';

const COUNT = 3;

/** When an automation runs next, three times at most. What the assistant was `told` then holds until it has passed or somebody plans anew. */
export function comingRuns(automation: Automation | undefined, told: readonly number[]): readonly number[] {
  const coming = told.filter((time) => time > clock.now()).slice(0, COUNT);
  if (!automation) return coming;
  const { state, nextRunAt, trigger } = automation;
  if (state !== 'active' || !nextRunAt) return [];
  const next = Date.parse(nextRunAt);
  return coming[0] === next ? coming : [next, ...runsHere(trigger, next, COUNT)].slice(0, COUNT);
}
