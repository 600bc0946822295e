/*
 * Runs the real plans store against a mocked edu service and a network with a simulated clock. One
 * test follows a single plan through a tick kept from an earlier run, a tick from another device
 * and a save whose answer is lost. The hoisted server object is the state that the mock and the
 * test share.
 */
import '#/state/testing/mock-phone';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { StudyPlan } from '@ruvo/protocol/learning/study-answers';
import { expect, test, vi } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { liveOn, texts } from '#/state/testing/phone';
import { loadPlan, plans, toggleSession } from './plans';

/**
 * Vitest lifts vi.mock above the imports, so what its factory uses has to be hoisted too.
 */
const server = vi.hoisted(() => ({ done: '', fails: false }));
const planNow = (): StudyPlan => ({
  id: 'plan',
  title: '',
  items: ['a', 'b', 'c'].map((id) => ({
    id,
    title: id,
    topicKeys: [],
    minutes: 30,
    activity: 'notes',
    done: server.done.includes(id),
  })),
});
const doneIn = ({ items }: StudyPlan) => items.flatMap(({ id, done }) => (done ? id : [])).join('');

vi.mock('#/features/learning/edu', () => ({
  edu: {
    plan: async () => planNow(),
    async updatePlan(_id: string, { items }: StudyPlan) {
      // Stored before the failure below, which makes it a lost answer and not a refused save.
      server.done = doneIn({ id: '', title: '', items });
      if (server.fails) throw new TypeError('Network request failed');
      return planNow();
    },
  },
}));

const network = new UnluckyNetwork(1, false, () => new Response());
liveOn(network);

test('no tick takes back another, whoever made it and whenever it arrives', async () => {
  // An earlier version of the app has kept this one.
  texts.set('ostrel.drafts.ticks.v1', JSON.stringify({ plan: { a: true } }));
  beginAccount();
  const loading = loadPlan('plan');
  // The load can't be awaited first: it may wait on the simulated clock, which moves only when
  // told to.
  await network.clock.advance(5000);
  const plan = await loading;
  // Loading has sent the kept tick by itself.
  expect(server.done).toBe('a');

  const [, b] = plan.items;
  // Another device does c, while the plan in hand still has just a. The tick of b must add to the
  // server's list to end at abc.
  server.done = 'ac';
  // Only its answer gets lost.
  server.fails = true;
  const ticking = b && toggleSession(plan, b);
  // The clock hasn't moved yet, so this tick shows ahead of the answer.
  expect(doneIn(plans.find('plan') ?? plan)).toContain('b');
  await network.clock.advance(5000);
  await ticking;
  expect([server.done, doneIn(plans.find('plan') ?? plan)]).toEqual(['abc', 'abc']);
});
