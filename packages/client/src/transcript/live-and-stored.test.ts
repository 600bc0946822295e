/*
 * Holds two ways of building a chat against each other: event by event, as `followed` does, and
 * from the stored messages. Generated and recorded runs both go through this comparison, with ids,
 * times and the like stripped first. Recorded chats are also merged with their history and fed
 * repeated events, where object identity counts too.
 */
import { describe, expect, it } from 'vitest';
import { madeRun } from '../testing/made-run';
import { RECORDINGS, type Recording } from '../testing/recorded-runs';
import { applyEvent } from './apply-event';
import { alignRunStart } from './followed-run';
import { carryApprovals, keepOutcome, mergeTurns } from './merge-turns';
import { assistantTurn } from './new-turns';
import { messagesToTurns } from './stored-turns';
import type { Turn } from './turns';

/** The chat as a phone shows it that follows each run from its first event to its last. */
function followed({ runs }: Recording): Turn[] {
  let turns: Turn[] = [];
  let now = 1_790_000_000_000;
  for (const run of runs) {
    let live = assistantTurn(now);
    turns = [...turns, live];
    for (const event of run) {
      now += 4000;
      // The run's turn must be in `turns` by now: alignRunStart looks it up by id and changes
      // nothing when it isn't there.
      if (event.type === 'run.started') turns = alignRunStart(turns, live.id, event.raw);
      live = applyEvent(live, event, now);
      turns = turns.map((turn) => (turn.id === live.id ? live : turn));
    }
  }
  return turns;
}

const stored = ({ messages, outcomes }: Recording) => messagesToTurns(messages, outcomes);

/** Without what only one of the two can know. */
const comparable = (turns: Turn[]) =>
  turns.map(
    ({
      id,
      storedId,
      startedAt,
      endedAt,
      runAt,
      sentAt,
      told,
      stopReason,
      compacted,
      contextBefore,
      ...turn
    }) => ({
      ...turn,
      steps: turn.steps.map(({ id, startedAt, endedAt, preview, ...step }) => step),
    }),
  );

function expectSameTurns(recording: Recording, name?: string) {
  const live = followed(recording);
  // Both calls get the live turns as well, so this is a reload on a screen that followed the run,
  // not the bare history.
  const reloaded = carryApprovals(live, keepOutcome(live, stored(recording), live.at(-1)));
  expect(comparable(reloaded), name).toEqual(comparable(live));
}

it('a run gives the same turns live and from the history, whatever happens in it', () => {
  for (let seed = 1; seed <= 500; seed++) expectSameTurns(madeRun(seed), `seed ${seed}`);
});

describe.each(RECORDINGS)('a recorded chat: %s', (_name, recording) => {
  it('gives the same turns live and from the history', () => {
    expectSameTurns(recording);
  });

  it('stays on the screen when the history is reloaded', () => {
    const live = followed(recording);
    const merged = mergeTurns(live, stored(recording), live.at(-1));
    const ids = (turns: Turn[]) => turns.flatMap(({ id, steps }) => [id, ...steps.map((step) => step.id)]);
    expect(ids(merged)).toEqual(ids(live));
    expect(merged.map(({ storedId }) => storedId)).toEqual(stored(recording).map(({ id }) => id));
    // `toBe` asks for the same array: merging the same history again must not make a new one.
    expect(mergeTurns(merged, stored(recording))).toBe(merged);
  });

  it('gives the very same turn back for an event that comes again', () => {
    // A repeated delta would add its text a second time, so these two types are exempt.
    const appending = ['assistant.delta', 'reasoning.delta'];
    for (const run of recording.runs) {
      let turn = assistantTurn();
      for (const event of run) {
        turn = applyEvent(turn, event, 1);
        // The repeat comes at time 2 instead of 1, so a time that is written again would show. Its
        // result is not kept.
        if (!appending.includes(event.type)) expect(applyEvent(turn, event, 2), event.type).toBe(turn);
      }
    }
  });
});
