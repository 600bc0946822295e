import type { CardSpec } from '@ruvo/protocol/live-cards/card-spec';
import { useMemo } from 'react';
import { LiveCard } from '#/features/live-cards/card/LiveCard';
import { type Live, LiveContext } from '#/features/live-cards/thread/live-context';
import { EMPTY_THREAD } from '#/features/live-cards/thread/live-thread';
import './pretended-files';

interface LiveSampleProps {
  /** Unlike that of any other card on the page. */
  id: string;
  spec: CardSpec;
  version?: number;
  /** The chat in which it stands. */
  chat?: Partial<Live>;
}

const CHAT: Live = { thread: EMPTY_THREAD, streaming: false, send: () => {} };

/** A live card, in a chat that hears its presses and never answers. */
export function LiveSample({ id, spec, version = 1, chat }: LiveSampleProps) {
  const card = useMemo(
    () => ({ cardId: id, version, spec, callId: id, storedCall: id, updates: [] }),
    [id, version, spec],
  );
  const live = useMemo(() => ({ ...CHAT, ...chat }), [chat]);
  return (
    <LiveContext value={live}>
      <LiveCard card={card} />
    </LiveContext>
  );
}
