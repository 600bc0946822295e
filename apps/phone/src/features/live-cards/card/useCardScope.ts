import type { FoldedCard } from '@ruvo/protocol/live-cards/folded-card';
import { use, useEffect, useMemo, useReducer, useState } from 'react';
import { WAIT_GRACE_MS } from '#/features/live-cards/thread/is-waiting';
import { useLive } from '#/features/live-cards/thread/live-context';
import { clock } from '#/platform/clock';
import { ChatSessionContext } from '#/state/chats/chat-session';
import { buildScope, lastPress, SHOWN_WITHIN_MS } from './build-scope';
import { type CardPress, workOn } from './card-work';
import { inputsOf } from './inputs-of';
import { changeWork, usePressOf, useWorkOf } from './kept-work';
import { cardKey, unsent } from './unsent';
import { isPending } from './vet-press';

/** What the parts of a card need to know. Each part of it stays the same object until something of it changes. */
export function useCardScope(card: FoldedCard, compact: boolean) {
  const { spec, version } = card;
  const workKey = cardKey(use(ChatSessionContext)?.sessionId, card);
  const kept = useOpenWork(workKey, spec.done === true);
  const press = usePressOf(workKey);
  const live = useLive();
  const { isLost, waits: waiting } = lastPress(card, kept, press, live);
  const work = useMemo(() => workOn(kept, version, isLost), [kept, version, isLost]);
  useDrawingAfter(press);

  const isStale = work.seen !== version;
  /** It could be used now, or after a while. */
  const isOpen = !spec.done && live.send !== undefined && !isPending(card);
  const locked = !isOpen || waiting || isStale;
  const pressed = (waiting && press) || null;
  const scope = useMemo(
    () => buildScope({ card, workKey, live, locked, waiting, pressed, compact, isStale }),
    [card, workKey, live, locked, waiting, pressed, compact, isStale],
  );
  const inputs = useMemo(() => inputsOf(card, work), [card, work]);

  const { sent } = kept ?? {};
  const isSettled =
    sent !== undefined &&
    sent.version !== version &&
    live.thread.presses.has(sent.message) &&
    !live.thread.undelivered.has(`${card.cardId}:${sent.version}`);
  useEffect(() => {
    if (isSettled) changeWork(workKey, (now) => ({ ...workOn(now, version), sent: undefined }));
  }, [isSettled, workKey, version]);
  return { scope, inputs, unsent: work.edits, isOpen };
}

/** Whoever comes back to a finished card sees what became of it, and not what they had begun. */
function useOpenWork(workKey: string, isDone: boolean) {
  const work = useWorkOf(workKey);
  const [wasDone] = useState(isDone);
  useEffect(() => {
    if (wasDone) unsent.forgetAll(workKey);
  }, [wasDone, workKey]);
  return wasDone && isDone ? undefined : work;
}

/** Once nobody has answered a press for so long, it can be tried again. */
function useDrawingAfter(press: CardPress | undefined) {
  const [, draw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    const ends = press ? [SHOWN_WITHIN_MS, WAIT_GRACE_MS].map((ms) => press.at + ms - clock.elapsed()) : [];
    const waits = ends.filter((left) => left > 0).map((left) => clock.after(left + 50, draw));
    return () => {
      for (const cancel of waits) cancel();
    };
  }, [press]);
}
