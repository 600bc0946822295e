import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { RETRY_MS } from '#/features/chat/engine/chat-state';
import type { useChat } from '#/features/chat/useChat';
import { clock } from '#/platform/clock';
import { type StoreState, subscribe } from '#/state/account/account-store';
import type { Opening } from '#/state/outbox/outbox-rules';

export type ChoosingChat = Pick<ReturnType<typeof useChat>, 'sessionId' | 'chosen' | 'choose'>;

interface ChatChoice<Field extends keyof Opening, Answer> {
  chat: ChoosingChat;
  /** Which of the chat's choices it is. */
  field: Field;
  /** Asks the server; without a chat, what new ones get. */
  load: (sessionId: string | null) => Promise<Answer>;
  /** Whether the answer may be another now, beside what is true for all. */
  isNews?: (state: StoreState, before: StoreState) => boolean;
}

/**
 * Something that can be chosen for a chat: what the server says of it, and what was chosen here since. The chat's engine
 * keeps the choice, tells the server, and sends no message before it knows.
 */
export function useChatChoice<Field extends keyof Opening, Answer>(options: ChatChoice<Field, Answer>) {
  const { chat, field } = options;
  const { sessionId } = chat;
  const [answer, setAnswer] = useState<Answer | null>(null);
  const [busy, setBusy] = useState(false);
  const calls = useRef(0);

  const untold = chat.chosen?.[field];
  const isTold = untold === undefined;
  /** It shows until an answer comes that knows it. */
  const [choice, setChoice] = useState(untold);
  if (!isTold && choice !== untold) setChoice(untold);

  const load = useEffectEvent(options.load);
  const isNews = useEffectEvent((state: StoreState, before: StoreState) => options.isNews?.(state, before));
  useEffect(() => {
    let latest = 0;
    let cancelRetry = () => {};
    const ask = async () => {
      const request = ++latest;
      cancelRetry();
      const next = await load(sessionId).catch(() => null);
      if (request !== latest) return;
      // What was chosen here stays in sight, though the server hasn't heard of it.
      setAnswer((last) => next ?? (isTold ? null : last));
      // Until it comes, nobody can choose.
      if (next === null) cancelRetry = clock.after(RETRY_MS, () => void ask());
      if (isTold) setChoice(undefined);
    };
    void ask();
    const unsubscribe = subscribe((state, before) => {
      const isAwake = state.instance?.status === 'running' && before.instance?.status !== 'running';
      if (isAwake || state.resync !== before.resync || isNews(state, before)) void ask();
    });
    return () => {
      latest += 1;
      cancelRetry();
      unsubscribe();
    };
  }, [sessionId, isTold]);

  /** Without a value, nothing is chosen any more. False when the server refuses. */
  const choose = async (next: Opening[Field], seen?: Pick<Opening, 'seenMode'>): Promise<boolean> => {
    const call = ++calls.current;
    setBusy(sessionId !== null);
    const taken = await chat.choose({ [field]: next, ...seen });
    if (call !== calls.current) return taken;
    setBusy(false);
    if (!taken || next === undefined) setChoice(undefined);
    return taken;
  };
  return { answer, choice, busy, choose };
}
