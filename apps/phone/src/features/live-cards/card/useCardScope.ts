import type { FoldedCard } from '@ruvo/protocol/live-cards/folded-card';
import { use, useEffect, useMemo, useReducer, useState } from 'react';
import { WAIT_GRACE_MS } from '#/features/live-cards/thread/is-waiting';
import { useLive } from '#/features/live-cards/thread/live-context';
import { clock } from '#/platform/clock';
import { ChatSessionContext } from '#/state/chats/chat-session';
import { awaitsAnswer, buildScope } from './build-scope';
import { type CardPress, workOn } from './card-work';
import { inputsOf } from './inputs-of';
import { usePressOf, useWorkOf } from './kept-work';
import { cardKey, unsent } from './unsent';
import { isPending } from './vet-press';

/** What the parts of a card need to know. Each part of it stays the same object until something of it changes. */
export function useCardScope(card: FoldedCard, compact: boolean) {
  const { spec, version } = card;
  const workKey = cardKey(use(ChatSessionContext)?.sessionId, card);
  const kept = useOpenWork(workKey, spec.done === true);
  const press = usePressOf(workKey);
  const work = useMemo(() => workOn(kept, version), [kept, version]);
  const live = useLive();
  const waiting = awaitsAnswer(card, press, live);
  useDrawingAfter(press);

  const isStale = work.seen !== version;
  /** It could be used now, or after a while. */
  const isOpen = !spec.done && live.send !== undefined && !isPending(card);
  const locked = !isOpen || waiting || isStale;
  const pressed = (waiting && press?.actionId) || null;
  const scope = useMemo(
    () => buildScope({ card, workKey, live, locked, waiting, pressed, compact, isStale }),
    [card, workKey, live, locked, waiting, pressed, compact, isStale],
  );
  const inputs = useMemo(() => inputsOf(card, work, press), [card, work, press]);
  return { scope, inputs, isOpen };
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
    const left = press ? press.at + WAIT_GRACE_MS - clock.elapsed() : 0;
    return left > 0 ? clock.after(left + 50, draw) : undefined;
  }, [press]);
}
