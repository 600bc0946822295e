import {
  connectIsLive,
  connectRenewed,
  shouldContinue,
} from '@ruvo/protocol/connections/continue-after-connect';
import type { ConnectionCard } from '#/features/connections/connection-cards';
import type { ConnectEntry } from '#/features/live-cards/thread/connect-thread';

interface Situation {
  entry: ConnectEntry;
  /** Null while nobody knows how it stands. */
  service: ConnectionCard | null;
  /** Undefined until the phone has looked them up. */
  marks: { sawOff: boolean; continued: boolean } | undefined;
  /** When the phone last heard that the connection changed. */
  changedAt: number | null;
  /** The chat takes no message now. */
  busy: boolean;
  now: number;
}

interface Progress {
  /** The service was seen without what is asked for, or connected anew since. */
  hasChanged: boolean;
  /** The chat has what it asked for. */
  isDone: boolean;
  /** Whether the chat goes on by itself. */
  next: ReturnType<typeof shouldContinue>;
}

/** How far a service is that a chat has asked for. */
export function askProgress({ entry, service, marks, changedAt, busy, now }: Situation): Progress {
  if (!service) return { hasChanged: false, isDone: false, next: 'none' };
  const { ask, calledAt } = entry;
  const sawOff = marks?.sawOff;
  const hasAccess = !ask.access || isAllowed(service, ask.access);
  const isConnected = service.state === 'connected' && hasAccess;
  const missingScopes = service.needsReconnect ? 1 : 0;
  const renewed = connectRenewed({ sawOff, changedAt, calledAt });
  const isDone = connectIsLive({
    need: ask.need,
    connected: isConnected,
    missingScopes,
    sawOff,
    changedAt,
    calledAt,
  });
  const next = marks
    ? shouldContinue({
        ...entry,
        connected: isDone,
        missingScopes,
        alreadySent: marks.continued,
        busy,
        now,
        sawOff: renewed,
      })
    : 'none';
  return { hasChanged: !isConnected || missingScopes > 0 || renewed, isDone, next };
}

const isAllowed = ({ access = [] }: ConnectionCard, wanted: string) =>
  access.some(({ id, on }) => on && id === wanted);
