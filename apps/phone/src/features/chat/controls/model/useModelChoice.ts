import type { ModelTier } from '@ruvo/protocol/chats/model-tiers';
import { type ChoosingChat, useChatChoice } from '#/features/chat/controls/useChatChoice';
import { ostrel } from '#/state/connection/ostrel';
import { shownModel } from './shown-model';

/** Which model answers in a chat. Null while there is nothing to choose. */
export function useModelChoice(chat: ChoosingChat) {
  const { answer, choice, busy, choose } = useChatChoice({
    chat,
    field: 'modelTier',
    load: (sessionId) => ostrel.sessionModel(sessionId),
  });
  return {
    state: shownModel(answer, choice),
    busy,
    /** Null stands for the default, on which new chats start anyway. */
    setChoice: (tier: ModelTier | null) => choose(tier ?? (chat.sessionId ? null : undefined)),
  };
}
