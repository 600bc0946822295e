import type { PropsWithChildren } from 'react';
import { HelperTeamsProvider } from '#/features/helper-teams/HelperTeamsProvider';
import { LiveCardsProvider } from '#/features/live-cards/thread/LiveCardsProvider';
import { ChangesProvider } from '#/features/thread/changes/ChangesProvider';
import type { OpenChat } from './chat-slots';
import type { useChat } from './useChat';

interface AroundTurnsProps extends PropsWithChildren {
  chat: ReturnType<typeof useChat>;
  openChat: OpenChat;
}

/** What turns show of the whole chat: its live cards, helper teams and changed files. */
export const AroundTurns = ({ chat, openChat, children }: AroundTurnsProps) => (
  <ChangesProvider
    turns={chat.turns}
    changes={chat.changes}
    sessionId={chat.sessionId}
    busy={chat.streaming}
    refresh={chat.refreshChanges}
  >
    <LiveCardsProvider turns={chat.turns} streaming={chat.streaming} send={openChat.send}>
      <HelperTeamsProvider sessionId={chat.sessionId} turns={chat.turns}>
        {children}
      </HelperTeamsProvider>
    </LiveCardsProvider>
  </ChangesProvider>
);
