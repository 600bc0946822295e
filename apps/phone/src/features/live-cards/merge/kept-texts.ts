import { use } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { useCard } from '#/features/live-cards/card/card-scope';
import { ChatSessionContext } from '#/state/chats/chat-session';

/** What people write for conflicts and haven't saved yet: it outlives its sheet, and its card. */
const texts = createStore<ReadonlyMap<string, string>>(() => new Map());

export const forgetTexts = () => texts.setState(new Map(), true);

/** Reads and keeps the texts for the conflicts of a file. */
export function useKeptTexts(diffId: string) {
  const { cardId } = useCard();
  const sessionId = use(ChatSessionContext)?.sessionId;
  const keyOf = (hunkId: string) => JSON.stringify([sessionId, cardId, diffId, hunkId]);
  return {
    textOf: (hunkId: string) => texts.getState().get(keyOf(hunkId)),
    keepText(hunkId: string, next: string | undefined) {
      const all = new Map(texts.getState());
      if (next === undefined) all.delete(keyOf(hunkId));
      else all.set(keyOf(hunkId), next);
      texts.setState(all, true);
    },
  };
}

/** The text of the editor for a conflict; undefined while none is open. */
export function useKeptText(diffId: string, hunkId: string) {
  const { textOf, keepText } = useKeptTexts(diffId);
  const text = useStore(texts, () => textOf(hunkId));
  return [text, (next: string | undefined) => keepText(hunkId, next)] as const;
}
