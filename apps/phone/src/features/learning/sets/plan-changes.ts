// Sessions of a plan are ticked off at once. The server takes the whole list, so one change follows the other.

import { createTurns } from '@ruvo/client/in-turn';
import type { StudyPlan } from '@ruvo/protocol/learning/study-answers';
import { accountSignal } from '#/state/account/account-signal';
import { forAccount } from '#/state/account/for-account';

/** By session. */
export type Ticks = Readonly<Record<string, boolean>>;

interface PlanChanges {
  /** What was ticked and hasn't arrived. It outlives the app. */
  kept: {
    at: (plan: string) => Ticks | undefined;
    change: (plan: string, update: (ticks?: Ticks) => Ticks) => void;
  };
  /** The plan as it is on screen. */
  read: () => StudyPlan | null;
  show: (plan: StudyPlan) => void;
  save: (id: string, changes: { items: StudyPlan['items'] }) => Promise<StudyPlan>;
  load: (id: string) => Promise<StudyPlan>;
}

const withDone = (plan: StudyPlan, id: string, done: boolean): StudyPlan => ({
  ...plan,
  items: plan.items.map((item) => (item.id === id ? { ...item, done } : item)),
});

const isDone = ({ items }: StudyPlan, id: string) => items.find((item) => item.id === id)?.done ?? false;

export function planChanges({ kept, read, show, save, load }: PlanChanges) {
  const inTurn = createTurns();
  let waiting = 0;

  async function send(plan: string, id: string, done: boolean): Promise<StudyPlan> {
    // The assistant or another device may have changed the plan since it was shown.
    const { items } = withDone(await load(plan), id, done);
    try {
      return await save(plan, { items });
    } catch (error) {
      // Perhaps only the answer got lost.
      const now = await load(plan).catch(() => null);
      if (now && isDone(now, id) === done) return now;
      throw error;
    }
  }

  /** Fails as the save does, with only this tick taken back. */
  async function toggle(id: string): Promise<void> {
    const plan = read();
    if (!plan) return;
    const account = accountSignal();
    const done = !isDone(plan, id);
    show(withDone(plan, id, done));
    kept.change(plan.id, (ticks) => ({ ...ticks, [id]: done }));
    waiting += 1;
    try {
      const saved = await inTurn(() => forAccount(() => send(plan.id, id, done), account));
      // Ticks that are still on their way aren't in it.
      if (waiting === 1) show(saved);
    } catch (error) {
      const shown = read();
      if (shown) show(withDone(shown, id, !done));
      throw error;
    } finally {
      waiting -= 1;
      if (!account.aborted) forget(plan.id, id, done);
    }
  }

  /** Somebody may have ticked it anew meanwhile. */
  const forget = (plan: string, id: string, done: boolean) =>
    kept.change(plan, (ticks = {}) => {
      const { [id]: last, ...others } = ticks;
      return last === done ? others : ticks;
    });

  /** Sends what the end of the app has cut off. What doesn't arrive now is sent the next time. */
  async function sendCutOff(plan: StudyPlan): Promise<StudyPlan> {
    const account = accountSignal();
    let now = plan;
    for (const [id, done] of Object.entries(kept.at(plan.id) ?? {})) {
      if (isDone(now, id) !== done) now = await forAccount(() => send(plan.id, id, done), account);
      forget(plan.id, id, done);
    }
    return now;
  }

  /** Reads the plan once the ticks so far have arrived: before them, it would take them back. */
  async function reload(id: string): Promise<StudyPlan> {
    await inTurn(async () => {});
    const plan = await load(id);
    return kept.at(id) ? inTurn(() => sendCutOff(plan)).catch(() => plan) : plan;
  }
  return { toggle, reload };
}
