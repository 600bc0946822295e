import { orbFor } from '@ruvo/client/transcript/turn-views';
import { useEffect, useRef, useState } from 'react';
import { useStore as useZustand } from 'zustand';
import type { FaceState } from '#/design/brand/AssistantFace';
import { useKeepScreens } from '#/design/keep-screens';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { useChat } from '#/features/chat/useChat';
import { announceAnswer } from '#/features/thread/answer/announce-answer';
import { accountSignal } from '#/state/account/account-signal';
import { useStore } from '#/state/account/account-store';
import { isDeleted } from '#/state/chats/chat-list';
import type { ChatMetadata } from '#/state/outbox/chat-metadata';
import type { StoredFile } from '#/state/outbox/outbox-rules';
import { forTheEar } from './for-the-ear';
import { isBlank } from './is-blank';
import { ReadAloud } from './read-aloud';
import { sentAgain } from './sent-again';

/** How long the face shows how an answer ended. */
const ENDING_MS = 2200;

/** Each account's chat on the home screen, for when that is built anew. */
const chats = new WeakMap<AbortSignal, string>();

/** The chat that begins with the first question on the home screen. Who asks aloud hears the answers. */
export function useHomeChat(onDeleted: () => void) {
  const [account] = useState(accountSignal);
  const [known] = useState(() => chats.get(account));
  const inFront = useScreenFocused();
  const [aloud] = useState(() => new ReadAloud());
  const asksAloud = useRef(false);
  const [ending, setEnding] = useState<{ face: FaceState }>();

  const chat = useChat(known, {
    onDone(turn) {
      const { id, status, text } = turn;
      if (status === 'done' || status === 'error') setEnding({ face: status });
      // Elsewhere nobody could stop it.
      if (!inFront) return;
      if (status === 'done' && asksAloud.current && text) aloud.read(id, forTheEar(text));
      else announceAnswer(turn);
    },
  });
  const { address, sessionId, turns, streaming } = chat;

  useEffect(() => {
    if (address) chats.set(account, address);
  }, [account, address]);
  const isGone = useStore(() => sessionId !== null && isDeleted(sessionId));
  useEffect(() => {
    if (!isGone) return;
    chats.delete(account);
    onDeleted();
  }, [isGone, account, onDeleted]);
  useEffect(() => {
    if (!ending) return;
    const timer = setTimeout(() => setEnding(undefined), ENDING_MS);
    return () => clearTimeout(timer);
  }, [ending]);
  useEffect(() => {
    if (!inFront) aloud.stop();
    return () => aloud.stop();
  }, [inFront, aloud]);
  const isReading = useZustand(aloud.view, (reading) => reading !== null);
  useKeepScreens(isReading);

  const last = turns.at(-1);
  const answer = last?.role === 'assistant' ? last : undefined;
  // A Ruvo that is being set up refuses a message again and again: the page makes way once it has arrived.
  const isShown = !sentAgain(chat) && (streaming || !isBlank(answer));
  const ask = (isAloud: boolean, text: string, files?: StoredFile[], metadata?: ChatMetadata) => {
    aloud.stop();
    asksAloud.current = isAloud;
    return chat.send(text, files, metadata);
  };
  return {
    chat,
    aloud,
    /** The last turn, if it is one of Ruvo's with something to see, now or soon. */
    answer: isShown ? answer : undefined,
    face: isReading ? 'speaking' : streaming && isShown ? orbFor(last, {}) : (ending?.face ?? 'idle'),
    ask,
  } as const;
}
