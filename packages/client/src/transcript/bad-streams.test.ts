/*
 * Replays recorded runs with damaged events and damaged stored messages, and checks that nothing
 * throws and that the live text never gets shorter by an event. Each event passes through parsing,
 * the live turn and a merge with the stored rows, as its result feeds the next round. Afterwards
 * the stored turns are joined with the live one and put through the cache and view functions,
 * where finishing without an exception is the whole test.
 */
import { isRecord, recordOf } from '@ruvo/protocol/values/json-record';
import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import { expect, it } from 'vitest';
import { toChatEvent } from '../chats/chat-events';
import { RECORDINGS } from '../testing/recorded-runs';
import { applyEvent } from './apply-event';
import { alignRunStart, seedFollowedRun } from './followed-run';
import { mergeTranscript } from './merge-transcript';
import { mergeTurns } from './merge-turns';
import { assistantTurn } from './new-turns';
import { messagesToTurns } from './stored-turns';
import { statusLine, turnParts } from './turn-views';
import { turnsForCache } from './turns-for-cache';

const ODD_VALUES = [
  null,
  undefined,
  0,
  '',
  'text',
  true,
  [],
  {},
  [null],
  [[['x']]],
  { content: 7 },
  Number.NaN,
];

/**
 * Everything that can happen to a list on its way: entries go missing, come twice, swap places or arrive
 * broken.
 */
function spoil<T>(list: T[], random: () => number): T[] {
  const pick = <V>(values: V[]): V => values[Math.floor(random() * values.length)] as V;
  // Damage goes down one random member per level until it meets a value that is no record, or
  // stops early with a chance of one in five; there an odd value is put in.
  const broken = (value: unknown): unknown => {
    if (!isRecord(value) || random() < 0.2) return pick(ODD_VALUES);
    const name = pick(Object.keys(value));
    return { ...value, [name]: broken(value[name]) };
  };
  const spoiled = list.flatMap((entry) => {
    const luck = random();
    if (luck < 0.1) return [];
    if (luck < 0.2) return [entry, entry];
    return luck < 0.3 ? [broken(entry) as T] : [entry];
  });
  // The count may be a fraction: 25 entries start at 2.5 and get three swaps.
  for (let swaps = spoiled.length / 10; swaps > 0; swaps--) {
    const [from, to] = [Math.floor(random() * spoiled.length), Math.floor(random() * spoiled.length)];
    [spoiled[from], spoiled[to]] = [spoiled[to] as T, spoiled[from] as T];
  }
  return spoiled;
}

it('bad streams and histories neither throw nor lose text', () => {
  for (let seed = 1; seed <= 400; seed++) {
    // Randomness comes from the seed alone, so the seed in a failure message is enough to repeat
    // the case.
    const random = seededRandom(seed);
    const [name, { runs, messages, outcomes }] = RECORDINGS[seed % RECORDINGS.length] ?? RECORDINGS[0]!;
    const rows = spoil(messages, random);
    const payloads = runs.flat().map(({ type, raw }) => ({ type, ...recordOf(raw) }));
    let live = assistantTurn();
    for (const payload of spoil(payloads, random)) {
      // A payload spoiled to undefined has no JSON form, so a lone brace stands in as unparsable
      // data.
      const chatEvent = toChatEvent({ event: 'message', data: JSON.stringify(payload) ?? '{' });
      const seen = live.text.trim().length;
      live = applyEvent(live, chatEvent);
      expect(live.text.trim().length, `${name}, seed ${seed}`).toBeGreaterThanOrEqual(seen);
      alignRunStart([live], live.id, chatEvent.raw);
      live = mergeTranscript(live, rows);
      statusLine(live);
    }
    const turns = messagesToTurns(rows, spoil(outcomes, random));
    const shown = mergeTurns(seedFollowedRun(turns, live, { userMessage: rows[0] }), turns, live);
    turnsForCache(shown).forEach(turnParts);
  }
});
