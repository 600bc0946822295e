/*
 * Tests the ticking of plan sessions against a small server held in variables. The play helper
 * wires planChanges to that server, to a shown plan and to kept ticks, and a script decides how
 * each save ends. The tests then compare what the server has, what is on screen and what is still
 * kept.
 */
import type { StudyPlan } from '@ruvo/protocol/learning/study-answers';
import { expect, test } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { planChanges, type Ticks } from './plan-changes';

/**
 * Each letter in done ticks the session of that id: 'ac' gives a and c done, b open. doneIn turns
 * a plan back into such a string.
 */
const planOf = (done: string): StudyPlan => ({
  id: 'plan',
  title: '',
  items: ['a', 'b', 'c'].map((id) => ({
    id,
    title: id,
    topicKeys: [],
    minutes: 30,
    activity: 'notes',
    done: done.includes(id),
  })),
});
const doneIn = ({ items }: StudyPlan) =>
  items
    .filter(({ done }) => done)
    .map(({ id }) => id)
    .join('');

/** `answers` says for each save whether it arrives, and its answer, too. Another device has done some sessions. */
function play(answers: ('ok' | 'refused' | 'lost')[], elsewhere = '', cutOff: Ticks = {}) {
  beginAccount();
  let ticks = cutOff;
  let server = planOf(elsewhere);
  // The screen starts without the other device's ticks, so a save built from the shown plan would
  // wipe them out.
  let shown = planOf('');
  const load = async () => server;
  const { toggle, reload } = planChanges({
    kept: {
      at: () => ticks,
      change: (_plan, update) => {
        ticks = update(ticks);
      },
    },
    read: () => shown,
    show: (plan) => {
      shown = plan;
    },
    load,
    save: async (_id, { items }) => {
      const answer = answers.shift();
      // A refused save leaves the server as it was. A lost one changes it and then throws all the
      // same. A save beyond the end of the script counts as lost, so list an answer for each one.
      if (answer !== 'refused') server = { ...server, items };
      if (answer !== 'ok') throw new Error(answer);
      return server;
    },
  });
  return {
    toggle,
    reload: () => reload('plan'),
    now: () => ({ server: doneIn(server), shown: doneIn(shown) }),
    kept: () => ticks,
  };
}

test('quick ticks all arrive, and only the one that failed is taken back', async () => {
  const { toggle, now } = play(['refused', 'ok', 'ok']);
  const ticks = Promise.allSettled([toggle('a'), toggle('b'), toggle('c')]);
  // Checked before anything is awaited: the ticks must show without the server.
  expect(now().shown).toBe('abc');
  expect((await ticks).map(({ status }) => status)).toEqual(['rejected', 'fulfilled', 'fulfilled']);
  expect(now()).toEqual({ server: 'bc', shown: 'bc' });
});

test('no tick is lost with its answer, to a reload or to another device', async () => {
  const { toggle, reload, now } = play(['lost', 'ok'], 'c');
  const ticks = [toggle('a'), toggle('b')];
  // The save of a went through and its answer was lost, so reading the plan again finds a done and
  // the tick counts as arrived. The reload waits for both ticks, and c comes from the other
  // device.
  expect(doneIn(await reload())).toBe('abc');
  await Promise.all(ticks);
  expect(now()).toEqual({ server: 'abc', shown: 'abc' });
});

test('a tick that the end of the app cut off is sent when the plan is read again', async () => {
  const { toggle, reload, now, kept } = play(['refused', 'ok', 'ok'], 'c', { a: true, gone: false });
  // The first save is refused, so the reload gives the plan as read and keeps the tick of a for
  // the next time.
  expect(doneIn(await reload())).toBe('c');
  // Now a is sent. The session "gone" isn't in the plan, which counts as not done; that equals the
  // kept false, so it is forgotten without a save.
  expect(doneIn(await reload())).toBe('ac');
  const tick = toggle('b');
  expect(kept()).toEqual({ b: true });
  await tick;
  expect(now().server).toBe('abc');
  expect(kept()).toEqual({});
});
