import { toChatEvent } from '@ruvo/client/chats/chat-events';
import { systemClock } from '@ruvo/client/clock';
import { assistantTurn, userTurn } from '@ruvo/client/transcript/new-turns';
import { ChatCore } from '#/features/chat/engine/chat-core';
import type { ChatHost } from '#/features/chat/engine/chat-host';
import { accepted, sending } from '#/features/chat/engine/reply-steps';
import { hear } from '#/features/chat/engine/run';
import type { Bench } from '../../../scripts/bench-types';

const EARLIER_TURNS = 200;
const EVENTS_PER_FRAME = 8;

const delta = toChatEvent({ event: 'assistant.delta', data: '{"delta":" a few more words","run_id":"run"}' });

/** A reply that has come so far. Each call is one display frame: events arrive, then screens see the turn list. */
function streamingAt(length: number): () => void {
  let draw = () => {};
  const host: Pick<ChatHost, 'beginBusy' | 'clock' | 'frame'> = {
    beginBusy: () => () => {},
    clock: systemClock,
    frame(run) {
      draw = run;
      return () => {
        draw = () => {};
      };
    },
  };
  const core = new ChatCore(host as ChatHost, () => {});
  const earlier = Array.from({ length: EARLIER_TURNS }, (_, index) => userTurn(`message ${index}`));
  const job = core.begin((state) =>
    accepted(sending({ ...state, turns: earlier }, userTurn('Go on'), assistantTurn())),
  );
  const textLength = () => core.view.getState().turns.at(-1)?.text.length ?? 0;
  let changes = 0;
  core.view.subscribe(() => {
    changes += 1;
  });
  const frame = () => {
    for (let event = 0; event < EVENTS_PER_FRAME; event++) hear(core, job, delta);
    const before = changes;
    draw();
    if (changes !== before + 1) throw new Error('A frame changes the turn list once.');
  };
  while (textLength() < length) frame();
  const begun = core.state;
  return () => {
    core.state = begun;
    frame();
  };
}

export const benches: Bench[] = [
  {
    name: 'a display frame at the end of an answer of 50,000 characters, to one at its start',
    limit: 1.5,
    baseline: streamingAt(1),
    run: streamingAt(50_000),
  },
];
