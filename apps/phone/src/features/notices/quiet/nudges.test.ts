/*
 * Sends nudges through quiet hours on a clock that the tests move, and compares the ids that reach
 * the sink, in order. Every test starts with nothing held and quiet hours that begin with the
 * current hour. Some set the sink first, others only after something was held, as when the app is
 * opened later.
 */
import '#/state/testing/mock-phone';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { beforeEach, expect, test } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { liveOn, setForeground, texts } from '#/state/testing/phone';
import { hold, MAX_HELD, type Nudge } from './held-nudges';
import { nudge, setNudgeSink, wipeNudges } from './nudges';
import { quietPrefs } from './quiet-hours';

const HOUR_MS = 3_600_000;
const network = new UnluckyNetwork(1, false, () => new Response());
const { clock } = network;
liveOn(network);

const shown: string[] = [];
const show = ({ id }: Nudge) => void shown.push(id);
const at = (id: string, kind = 'done'): Nudge => ({ id, kind, title: id, createdAt: clock.now() });

async function settled<T>(work: Promise<T>): Promise<T> {
  const [value] = await Promise.all([work, clock.advance(500)]);
  return value;
}

/** Eight quiet hours, which have just begun. */
beforeEach(async () => {
  beginAccount();
  await settled(wipeNudges());
  shown.length = 0;
  // Begins at the full hour. At 20:15 that gives 1200 for the start and (1200 + 480) % 1440 = 240
  // for the end, which is four in the morning.
  const startMin = new Date(clock.now()).getHours() * 60;
  quietPrefs.set({ enabled: true, startMin, endMin: (startMin + 8 * 60) % (24 * 60) });
});

test('what isn’t urgent waits until quiet hours are over', async () => {
  const end = setNudgeSink(show);
  expect(await settled(nudge(at('a')))).toBe('held');
  expect(await settled(nudge(at('b')))).toBe('held');
  expect(await settled(nudge(at('alarm', 'security')))).toBe('delivered');
  // Takes the place of the first "a" and moves to the end, which is why "b" is shown before it.
  expect(await settled(nudge(at('a')))).toBe('held');
  expect(shown).toEqual(['alarm']);
  await clock.advance(8 * HOUR_MS);
  expect(shown).toEqual(['alarm', 'b', 'a']);
  end();
});

test('they wait for whoever opens the app, but not longer than a day', async () => {
  await settled(nudge(at('old')));
  clock.sleep(20 * HOUR_MS);
  const startMin = new Date(clock.now()).getHours() * 60;
  // The first eight hours are over by now, so "new" needs quiet hours of its own to be held.
  quietPrefs.set({ enabled: true, startMin, endMin: (startMin + 6 * 60) % (24 * 60) });
  await settled(nudge(at('new')));
  const end = setNudgeSink(show);
  await clock.advance(500);
  expect(shown).toEqual([]);
  // "old" is now 20 + 6 = 26 hours of age and is dropped, while "new" is 6 hours old and due.
  clock.sleep(6 * HOUR_MS);
  setForeground(true);
  await clock.advance(500);
  expect(shown).toEqual(['new']);
  end();
});

test('of many, the latest are held', () => {
  const many = Array.from({ length: MAX_HELD + 1 }, (_, index) => at(`${index}`));
  // Of the 21 with ids 0 to 20, the last 20 stay, so the first one held is "1".
  const held = many.reduce(hold, []);
  expect([held.length, held[0]?.id]).toEqual([MAX_HELD, '1']);
});

test('whoever ends quiet hours sees what they held', async () => {
  const end = setNudgeSink(show);
  await settled(nudge(at('a')));
  // The change of the prefs alone sets off the flush; no timer has to run out.
  quietPrefs.set({ ...quietPrefs.get(), enabled: false });
  await clock.advance(500);
  expect(shown).toEqual(['a']);
  end();
});

test('nothing is left of them after a sign-out', async () => {
  await settled(nudge(at('a')));
  // Has taken the signal of the account but still waits for the prefs when the account ends. It
  // must neither be shown nor be stored after the wipe.
  const late = nudge(at('late'));
  endAccount();
  await settled(Promise.all([late, wipeNudges()]));
  const end = setNudgeSink(show);
  await clock.advance(10 * HOUR_MS);
  expect(shown).toEqual([]);
  expect([...texts.keys()]).toEqual([]);
  end();
});
