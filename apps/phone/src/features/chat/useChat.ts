import type { Turn } from '@ruvo/client/transcript/turns';
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { useStore } from 'zustand';
import { useKeptRef } from '#/design/kept-with-screen';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { useOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { draftKey } from '#/state/outbox/drafts';
import { chatOf } from '#/state/outbox/outbox-rules';
import type { StudyPlace } from './chat-slots';
import { newChatId } from './engine/chat-engine';
import { isArriving, replyOf, unsentIn } from './engine/chat-state';
import { untold } from './engine/choices';
import { besideRun, waitsForRun, withWaiting } from './engine/message-turn';
import { chatEngine, lookAtUnwritten, unwrittenChat } from './engine/open-chats';

interface Options {
  /** What it is about, unless it is open already. */
  place?: StudyPlace;
  /** Hears of each turn that a run has filled. */
  onDone?: (turn: Turn) => void;
}

/**
 * Shows a chat, and does with it what the user wants. Null stands for the new chat about that place in which nobody has written
 * yet, whichever screens show it. Without an id it is a new one of its own.
 */
export function useChat(id?: string | null, { place, onDone }: Options = {}) {
  const draft = draftKey(null, place);
  const [newId] = useState(() => (id === null ? unwrittenChat(draft) : newChatId()));
  const { current: ownId } = useKeptRef('new chat', newId);
  const isUnwritten = useScreenFocused() && id === null;
  useEffect(() => {
    if (isUnwritten) lookAtUnwritten(draft, ownId);
  }, [isUnwritten, draft, ownId]);
  const knownAs = id || ownId;
  const engine = chatEngine(knownAs, place);
  const tellDone = useEffectEvent((turn: Turn) => onDone?.(turn));
  useEffect(() => engine.show(), [engine]);
  useEffect(() => engine.onDone((turn) => tellDone(turn)), [engine]);

  const state = useStore(engine.view);
  const { doing, turns, waiting, loading } = state;
  const reply = replyOf(doing);
  const streaming = reply !== null;
  const answers = reply?.messageId;
  const arriving = isArriving(state) && reply?.live.id;
  const shown = useMemo(() => {
    if (!arriving) return turns;
    return loading ? [] : turns.filter(({ id }) => id !== arriving);
  }, [turns, arriving, loading]);
  const queued = useMemo(
    () => waiting.filter((message) => !waitsForRun(message, streaming, answers)),
    [waiting, streaming, answers],
  );
  const steers = useMemo(
    () => waiting.filter((message) => waitsForRun(message, streaming, answers)).flatMap(besideRun),
    [waiting, streaming, answers],
  );
  return {
    ...engine.actions,
    view: engine.view,
    sessionId: state.sessionId,
    /** The part of its address that names the chat, once there is anything to come back to. */
    address: waiting[0] ? chatOf(waiting[0]) : state.sessionId,
    unsentIn: unsentIn(state),
    turns: useMemo(() => withWaiting(shown, queued, ostrel.deviceId), [shown, queued]),
    loading,
    loadError: state.loadError,
    error: state.error,
    streaming,
    /** The run is to end and hasn't yet. */
    stopping: reply?.stopping ?? false,
    /** Where the run began, when it wasn't here. */
    runningOn: doing.is === 'following' ? doing.device : null,
    online: useOnline(),
    queued,
    steers,
    editingSteer: steers.find(({ edit }) => edit !== undefined)?.id ?? null,
    changes: state.changes,
    /** The approval mode and model tier that were chosen here and that the server may not know. */
    chosen: untold(state),
  };
}
