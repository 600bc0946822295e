// Study plans, whose sessions people tick off.

import type { StudyPlan, StudySet } from '@ruvo/protocol/learning/study-answers';
import type { PlanItem } from '@ruvo/protocol/learning/study-records';
import { isPlainRecord, recordOf } from '@ruvo/protocol/values/json-record';
import { edu } from '#/features/learning/edu';
import { createRecords } from '#/state/records/create-records';
import { adopt } from '#/state/records/kept-changes';
import { onSignOut } from '#/state/registries';
import { trustDocuments } from '#/state/storage/trust-stores';

export const plans = createRecords<StudyPlan>({
  name: 'plans',
  parse: (plan) => (isPlainRecord(plan) ? (plan as unknown as StudyPlan) : null),
  /** Each is loaded by the screen that shows it. */
  load: async () => undefined,
  loadOne: (id) => edu.plan(id),
});
onSignOut(plans.reset);

interface Tick {
  session: string;
  done: boolean;
}

const withTick = (plan: StudyPlan, { session, done }: Tick): StudyPlan => ({
  ...plan,
  items: plan.items.map((item) => (item.id === session ? { ...item, done } : item)),
});

const tick = plans.change<Tick>('tick', {
  apply: withTick,
  about: ({ items }, { session }) => items.find(({ id }) => id === session)?.done ?? false,
  /** The server takes the whole list. The assistant or another device may have changed it since it was shown. */
  send: async (id, wish) => edu.updatePlan(id, { items: withTick(await edu.plan(id), wish).items }),
  outlives: true,
});

export const toggleSession = (plan: StudyPlan, { id, done = false }: PlanItem) =>
  tick(plan, { session: id, done: !done });

/** What earlier versions of the app kept until the server had it: by plan and session, whether that is done. */
const earlier = trustDocuments.document('ostrel.drafts.ticks.v1', { parse: recordOf });

async function takeUpOldTicks() {
  await earlier.ready();
  const ticks = Object.entries(earlier.view.getState()).flatMap(([id, sessions]) =>
    Object.entries(recordOf(sessions)).map(([session, done]) => ({ id, wish: { session, done } })),
  );
  if (ticks.length === 0) return;
  const kept = { of: 'plans', name: 'tick', from: null, wasTried: true, why: null, sender: 'earlier' };
  await adopt(ticks.map((one) => ({ ...kept, ...one, key: `${one.id} ${one.wish.session}` })));
  await earlier.change(() => ({}));
  await plans.start();
}

/** Its plans show what was ticked on their own screens, too, before the server has it. */
export async function loadSet(id: string): Promise<StudySet> {
  const asked = plans.moment();
  const set = await edu.set(id);
  plans.take(set.plans, asked, (known) => set.plans.some((plan) => plan.id === known.id));
  return set;
}

export async function loadPlan(id: string): Promise<StudyPlan> {
  await takeUpOldTicks();
  const asked = plans.moment();
  const plan = await edu.plan(id);
  plans.take([plan], asked, (known) => known.id === id);
  return plan;
}
