/*
 * Measures what one display frame of a streaming answer costs, with no screen around it.
 * `streamingAt` builds a `ChatCore` on a small host, feeds it deltas through `hear` until the text
 * is long enough, and returns a function that plays one more frame from that state. The second
 * bench puts cards among the earlier turns and lets a reader follow the view. All streaming up to
 * that point happens while `benches` is built, outside of `run` and `baseline`.
 */
import { toChatEvent } from '@ruvo/client/chats/chat-events';
import { systemClock } from '@ruvo/client/clock';
import { assistantTurn, userTurn } from '@ruvo/client/transcript/new-turns';
import type { ToolStep, Turn } from '@ruvo/client/transcript/turns';
import type { CardSpec } from '@ruvo/protocol/live-cards/card-spec';
import { madeCard } from '@ruvo/protocol/live-cards/testing/made-card';
import { validateCard } from '@ruvo/protocol/live-cards/validate-card';
import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import { ChatCore } from '#/features/chat/engine/chat-core';
import type { ChatHost } from '#/features/chat/engine/chat-host';
import { accepted, sending } from '#/features/chat/engine/reply-steps';
import { hear } from '#/features/chat/engine/run';
import { liveThreadReader } from '#/features/live-cards/thread/live-thread';
import type { Bench } from '../../../scripts/bench-types';

const EARLIER_TURNS = 200;
const CARDS = 30;
const EVENTS_PER_FRAME = 8;

const delta = toChatEvent({ event: 'assistant.delta', data: '{"delta":" a few more words","run_id":"run"}' });

const messages = Array.from({ length: EARLIER_TURNS }, (_, index) => userTurn(`message ${index}`));

/** Each message is answered with the result of a tool. */
const answered = (name: string): Turn[] =>
  messages.flatMap((message, index) => {
    // Only the first 30 of the 200 messages get an answer, so the list holds 230 turns.
    if (index >= CARDS) return message;
    // Seeded by the index, both chats get the same cards and differ only in the name of the tool.
    const spec = madeCard(seededRandom(index));
    const step: ToolStep = {
      id: `step ${index}`,
      name,
      args: { spec },
      result: { json: { card_id: `card ${index}`, version: 1, spec } },
      preview: null,
      status: 'done',
      endedAt: 0,
      textOffset: 0,
    };
    return [message, { ...assistantTurn(), status: 'done', steps: [step] }];
  });

/** Reads the cards of a chat as its screen does, and checks those that are new. */
function cardReader() {
  const read = liveThreadReader();
  // Goes by the object itself: a spec that comes again isn't validated again, but an equal copy
  // is.
  const checked = new WeakSet<CardSpec>();
  return (turns: Turn[]) => {
    for (const { spec } of read(turns).cards.values()) {
      if (!checked.has(spec)) validateCard(spec);
      checked.add(spec);
    }
  };
}

/** A reply that has come so far. Each call is one display frame: events arrive, then screens see the turn list. */
function streamingAt(length: number, earlier = messages, see = (_turns: Turn[]) => {}): () => void {
  let draw = () => {};
  const host: Pick<ChatHost, 'beginBusy' | 'clock' | 'frame' | 'teams'> = {
    beginBusy: () => () => {},
    clock: systemClock,
    teams: { open() {}, tap: () => false, refresh() {}, close() {} },
    // Nothing draws by itself: the latest callback waits in `draw` until `frame` calls it.
    frame(run) {
      draw = run;
      return () => {
        draw = () => {};
      };
    },
  };
  const core = new ChatCore(host as ChatHost, () => {});
  const job = core.begin((state) =>
    accepted(sending({ ...state, turns: earlier }, userTurn('Go on'), assistantTurn())),
  );
  const textLength = () => core.view.getState().turns.at(-1)?.text.length ?? 0;
  let changes = 0;
  core.view.subscribe(({ turns }) => {
    changes += 1;
    see(turns);
  });
  const frame = () => {
    for (let event = 0; event < EVENTS_PER_FRAME; event++) hear(core, job, delta);
    // Counted after the events: drawing must publish exactly once, and none or two changes stop
    // the bench.
    const before = changes;
    draw();
    if (changes !== before + 1) throw new Error('A frame changes the turn list once.');
  };
  // A frame hears 8 × 17 = 136 characters, so 50,000 take at least 368 frames.
  while (textLength() < length) frame();
  const begun = core.state;
  return () => {
    // Without this, each run would start from a longer answer than the one before.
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
  {
    name: `a display frame in a chat with ${CARDS} cards, to one without`,
    limit: 1.3,
    baseline: streamingAt(1, answered('terminal'), cardReader()),
    run: streamingAt(1, answered('ui_show'), cardReader()),
  },
];
