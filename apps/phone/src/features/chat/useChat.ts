import type { Turn } from '@ruvo/client/transcript/turns';
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { useStore } from 'zustand';
import { useOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { newChatId } from './engine/chat-engine';
import { liveTurn } from './engine/chat-state';
import { withWaiting } from './engine/message-turn';
import { chatEngine } from './engine/open-chats';

interface Options {
  /** Hears of each turn that a run has filled. */
  onDone?: (turn: Turn) => void;
}

/** Shows a chat, and does with it what the user wants. Without an id it begins a new one. */
export function useChat(id?: string | null, { onDone }: Options = {}) {
  const [ownId] = useState(newChatId);
  const knownAs = id || ownId;
  const engine = chatEngine(knownAs);
  const tellDone = useEffectEvent((turn: Turn) => onDone?.(turn));
  useEffect(() => engine.show(), [engine]);
  useEffect(() => engine.onDone((turn) => tellDone(turn)), [engine]);

  const state = useStore(engine.view);
  const { doing, turns, waiting } = state;
  return {
    ...engine.actions,
    sessionId: state.sessionId,
    /** The part of its address that names the chat, once there is anything to come back to. */
    address: state.sessionId ?? (waiting.length > 0 ? knownAs : null),
    turns: useMemo(() => withWaiting(turns, waiting, ostrel.deviceId), [turns, waiting]),
    loading: state.loading,
    loadError: state.loadError,
    error: state.error,
    streaming: liveTurn(doing) !== null,
    /** The run is to end and hasn't yet. */
    stopping: 'stopping' in doing && doing.stopping,
    /** Where the run began, when it wasn't here. */
    runningOn: doing.is === 'following' ? doing.device : null,
    online: useOnline(),
    queued: waiting,
    steers: state.steers,
    editingSteer: state.editingSteer,
    changes: state.changes,
  };
}
