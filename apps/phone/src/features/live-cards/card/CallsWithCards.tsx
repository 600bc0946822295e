/*
 * Splits the calls of an answer into segments and draws them in order, as live cards, groups of
 * steps or cards for connecting.
 */
import type { ComponentProps } from 'react';
import { ConnectCard } from '#/features/live-cards/connect/ConnectCard';
import { useLive } from '#/features/live-cards/thread/live-context';
import { splitCalls } from '#/features/live-cards/thread/split-calls';
import type { turnSlots } from '#/features/thread/answer/turn-slots';
import { LiveCard } from './LiveCard';

/** The steps of an answer, with the cards that they drew between their rows. */
export function CallsWithCards({ calls, settled, group }: ComponentProps<typeof turnSlots.Calls>) {
  const segments = splitCalls(calls, useLive().thread);
  return segments.map((segment, index) => {
    switch (segment.kind) {
      case 'card':
        return <LiveCard key={segment.key} card={segment.card} />;
      case 'tools':
        // A group with another segment after it counts as settled even while the answer goes on.
        // Of three segments, only the one at index 2 depends on `settled`.
        return group(segment.calls, settled || index < segments.length - 1);
      default:
        return <ConnectCard key={segment.key} callId={segment.callId} />;
    }
  });
}
