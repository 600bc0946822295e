import { use } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { useCard } from '#/features/live-cards/card/card-scope';
import { ChatSessionContext } from '#/state/chats/chat-session';

/** What people write for conflicts and haven't saved yet: it outlives its sheet, and its card. */
const texts = createStore<ReadonlyMap<string, string>>(() => new Map());

export const forgetTexts = () => texts.setState(new Map(), true);

/** The text of the editor for a conflict; undefined while none is open. */
export function useKeptText(diffId: string, hunkId: string) {
  const { cardId } = useCard();
  const key = JSON.stringify([use(ChatSessionContext)?.sessionId, cardId, diffId, hunkId]);
  const text = useStore(texts, (all) => all.get(key));
  const keep = (next: string | undefined) => {
    const all = new Map(texts.getState());
    if (next === undefined) all.delete(key);
    else all.set(key, next);
    texts.setState(all, true);
  };
  return [text, keep] as const;
}
