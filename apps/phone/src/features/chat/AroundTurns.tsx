/*
 * Wraps a chat's turns in nested providers, so that whatever is drawn among them can reach the
 * session, the changed files, the live cards and the helper teams without being handed them. The
 * chat's state comes in as one object from `useChat`, and sending for live cards goes through
 * `openChat`.
 */
import { type PropsWithChildren, useMemo } from 'react';
import { HelperTeamsProvider } from '#/features/helper-teams/HelperTeamsProvider';
import { LiveCardsProvider } from '#/features/live-cards/thread/LiveCardsProvider';
import { ChangesProvider } from '#/features/thread/changes/ChangesProvider';
import { ChatSessionContext } from '#/state/chats/chat-session';
import type { OpenChat } from './chat-slots';
import type { useChat } from './useChat';

interface AroundTurnsProps extends PropsWithChildren {
  chat: ReturnType<typeof useChat>;
  openChat: OpenChat;
  onStudySet?: (setId: string) => void;
}

/** What turns show of the whole chat: its live cards, helper teams and changed files. Wherever they stand, they know which it is. */
export function AroundTurns({ chat, openChat, onStudySet, children }: AroundTurnsProps) {
  const { sessionId, turns, streaming } = chat;
  // A new object would draw all readers of the context again, so it is kept until the session or
  // `onStudySet` changes. Callers should therefore pass a stable `onStudySet`.
  const session = useMemo(() => ({ sessionId, aboutSet: onStudySet }), [sessionId, onStudySet]);
  return (
    <ChatSessionContext value={session}>
      <ChangesProvider
        turns={turns}
        changes={chat.changes}
        sessionId={sessionId}
        busy={streaming}
        refresh={chat.refreshChanges}
      >
        <LiveCardsProvider turns={turns} streaming={streaming} send={openChat.send}>
          <HelperTeamsProvider sessionId={sessionId} turns={turns}>
            {children}
          </HelperTeamsProvider>
        </LiveCardsProvider>
      </ChangesProvider>
    </ChatSessionContext>
  );
}
