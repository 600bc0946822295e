import { createContext, use } from 'react';
import { EMPTY_THREAD, type LiveThread } from './live-thread';

/** What the cards of a chat know of it. */
export interface Live {
  thread: LiveThread;
  /** The assistant is at work. */
  streaming: boolean;
  /** Sends a text as the user's next message. Absent where nothing can be sent. */
  send?: (text: string) => void;
}

export const LiveContext = createContext<Live>({ thread: EMPTY_THREAD, streaming: false });

export const useLive = () => use(LiveContext);
