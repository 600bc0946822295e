import type { Turn } from '@ruvo/client/transcript/turns';
import { type PropsWithChildren, useMemo, useState } from 'react';
import { ConnectInChat } from '#/features/live-cards/connect/ConnectInChat';
import { type Live, LiveContext } from './live-context';
import { liveThreadReader } from './live-thread';
import { useWholeCards } from './useWholeCards';

interface LiveCardsProviderProps extends PropsWithChildren {
  turns: readonly Turn[];
  streaming: boolean;
  /** Has to stay the same function: with another one, every card is drawn again. */
  send?: (text: string) => void;
}

/** Lets the cards inside know the chat in which they stand. */
export function LiveCardsProvider({ turns, streaming, send, children }: LiveCardsProviderProps) {
  const [read] = useState(liveThreadReader);
  const whole = useWholeCards(turns);
  const thread = useMemo(() => read(whole), [read, whole]);
  const live = useMemo((): Live => ({ thread, streaming, send }), [thread, streaming, send]);
  return (
    <LiveContext value={live}>
      <ConnectInChat>{children}</ConnectInChat>
    </LiveContext>
  );
}
