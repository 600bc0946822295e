import { use } from 'react';
import { useCard } from '#/features/live-cards/card/card-scope';
import { cardKey, unsent } from '#/features/live-cards/card/unsent';
import { ChatSessionContext } from '#/state/chats/chat-session';

const asText = (kept: unknown) => (typeof kept === 'string' ? kept : undefined);

/** Reads and keeps what people write for the conflicts of a file and haven't saved yet: it outlives its sheet. */
export function useKeptTexts(diffId: string) {
  const { card } = useCard();
  const sessionId = use(ChatSessionContext)?.sessionId;
  const keyOf = (hunkId: string) => cardKey(sessionId, card, diffId, hunkId);
  return {
    keyOf,
    textOf: (hunkId: string) => asText(unsent.at(keyOf(hunkId))),
    keepText: (hunkId: string, next: string | undefined) => void unsent.change(keyOf(hunkId), () => next),
  };
}

/** The text of the editor for a conflict; undefined while none is open. */
export function useKeptText(diffId: string, hunkId: string) {
  const { keyOf, keepText } = useKeptTexts(diffId);
  const text = asText(unsent.use(keyOf(hunkId)));
  return [text, (next: string | undefined) => keepText(hunkId, next)] as const;
}
