/** How long a card waits for an answer to a press before the assistant begins one. */
export const WAIT_GRACE_MS = 6000;

interface Pressed {
  cardId: string;
  version: number;
  /** The cards that were answered in this chat, each as "id:version". */
  answered: ReadonlySet<string>;
  /** The version on which something was pressed here last. */
  sentVersion: number | null;
  sentAt: number;
  /** The assistant is at work in this chat. */
  streaming: boolean;
  /** By the same clock as `sentAt`. */
  now: number;
}

/** Whether the card waits for what the assistant makes of a press. */
export function isWaiting({ cardId, version, answered, sentVersion, sentAt, streaming, now }: Pressed) {
  const isSentHere = sentVersion === version;
  if (streaming) return isSentHere || answered.has(`${cardId}:${version}`);
  return isSentHere && now - sentAt < WAIT_GRACE_MS;
}
