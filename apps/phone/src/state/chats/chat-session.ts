import { createContext } from 'react';

/** The chat in which a card stands. */
interface ChatSession {
  /** Null while the chat has not been created. */
  sessionId: string | null;
  /** Tells the chat that its next message is about this study set. */
  aboutSet?: (setId: string) => void;
}

/** Absent outside a chat's thread. */
export const ChatSessionContext = createContext<ChatSession | undefined>(undefined);
