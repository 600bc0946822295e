// Sessions of a plan are ticked off at once. The server takes the whole list, so one change follows the other.

import type { StudyPlan } from '@ruvo/protocol/learning/study-answers';
import { createTurns } from '#/state/in-turn';

interface PlanChanges {
  /** The plan as it is on screen. */
  read: () => StudyPlan | null;
  show: (plan: StudyPlan) => void;
  save: (id: string, changes: { items: StudyPlan['items'] }) => Promise<StudyPlan>;
}

const withDone = (plan: StudyPlan, id: string, done: boolean): StudyPlan => ({
  ...plan,
  items: plan.items.map((item) => (item.id === id ? { ...item, done } : item)),
});

export function planChanges({ read, show, save }: PlanChanges) {
  const next = createTurns();
  let waiting = 0;
  /** Fails as the save does, with only this tick taken back. */
  return async function toggle(id: string): Promise<void> {
    const plan = read();
    const item = plan?.items.find((known) => known.id === id);
    if (!plan || !item) return;
    const done = !item.done;
    show(withDone(plan, id, done));
    waiting += 1;
    try {
      const saved = await next(() => save(plan.id, { items: read()?.items ?? plan.items }));
      // Ticks that are still on their way aren't in it.
      if (waiting === 1) show(saved);
    } catch (error) {
      const shown = read();
      if (shown) show(withDone(shown, id, !done));
      throw error;
    } finally {
      waiting -= 1;
    }
  };
}
