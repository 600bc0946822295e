// Whether a chat goes on once the service is there that its tool asked for. Times are epoch milliseconds.

import type { ConnectAsk } from './connect-ask';

/** An older ask is never continued by itself. */
export const CONNECT_AUTO_MS = 30 * 60_000;
/** A change up to this long before the ask still counts as after it. */
export const CONNECT_SKEW_MS = 5000;

interface Renewal {
  /** Whether the service was seen in another state than connected since the ask. */
  sawOff?: boolean;
  /** When this phone last heard that the connection changed. */
  changedAt: number | null;
  /** When the asking tool call began. */
  calledAt: number | null;
}

/** Whether the service was connected anew for this ask. */
export const connectRenewed = ({ sawOff, changedAt, calledAt }: Renewal) =>
  sawOff === true || (changedAt !== null && calledAt !== null && changedAt > calledAt - CONNECT_SKEW_MS);

interface Live extends Renewal {
  need: ConnectAsk['need'];
  connected: boolean;
  missingScopes: number;
}

/** Whether the ask is fulfilled. */
export const connectIsLive = ({ need, connected, missingScopes, ...renewal }: Live) =>
  connected && !(missingScopes > 0) && (need === 'connect' || connectRenewed(renewal));

interface Card {
  /** That is, live. */
  connected: boolean;
  missingScopes: number;
  alreadySent: boolean;
  /** No later ask for the same service stands in the chat. */
  latest: boolean;
  turnIsLast: boolean;
  laterUserTurn: boolean;
  busy: boolean;
  calledAt: number | null;
  now: number;
  /** Whether it was connected anew for this ask. */
  sawOff?: boolean;
}

export function shouldContinue(card: Card): 'none' | 'offer' | 'send' {
  const { calledAt, now } = card;
  if (!card.connected || card.missingScopes > 0 || card.alreadySent) return 'none';
  if (!card.latest || !card.turnIsLast || card.laterUserTurn || card.busy) return 'none';
  return calledAt === null || now - calledAt >= CONNECT_AUTO_MS || card.sawOff === false ? 'offer' : 'send';
}

/** The plain key-value store keeps "1" there once the line was sent for this card. */
export const connectContinuedKey = (card: string) => `ruvo:connect-continued:${card}`;
/** … and here once this card saw the service off. */
export const connectSawOffKey = (card: string) => `ruvo:connect-off:${card}`;
