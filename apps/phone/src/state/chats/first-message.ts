// The text with which a new chat begins by itself. Only the app's own screens can leave one: what a link brings waits in the
// field for its reader.

import type { Opening } from '#/state/outbox/outbox-rules';

/** The chat is called after the text if it gets no title. */
export interface FirstMessage extends Omit<Opening, 'id'> {
  text: string;
}

let waiting: FirstMessage | null = null;

/** The next new chat takes it: open one right after. */
export function setFirstMessage(message: FirstMessage | null) {
  waiting = message;
}

export function takeFirstMessage(): FirstMessage | null {
  const message = waiting;
  waiting = null;
  return message;
}
