import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { clampItems } from './clamp-items';

type Step = NodeOf<'progress'>['steps'][number];

/** The steps to show, the first one's place among all, and how many are left out. What is running is always in sight. */
export function stepsInSight(steps: readonly Step[], compact: boolean) {
  const { shown, rest } = clampItems(steps, compact);
  const running = steps.findIndex(({ status }) => status === 'running');
  const first = running < shown.length ? 0 : Math.min(running - 1, rest);
  return { first, shown: steps.slice(first, first + shown.length), rest };
}
