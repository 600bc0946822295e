import { useEffect } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { clearViewingSession, setViewingSession } from '#/state/chats/viewing-session';

/** Tells the server that the chat is being read, so that no other device calls for it. */
export function useOpenSession(sessionId: string | null) {
  const isInFront = useScreenFocused();
  useEffect(() => {
    if (!sessionId || !isInFront) return;
    setViewingSession(sessionId);
    return () => clearViewingSession(sessionId);
  }, [sessionId, isInFront]);
}
