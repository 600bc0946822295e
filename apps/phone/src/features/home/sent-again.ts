import type { Turn } from '@ruvo/client/transcript/turns';
import type { OutboxEntry } from '#/state/outbox/outbox-rules';

interface Chat {
  turns: readonly Turn[];
  queued: readonly OutboxEntry[];
}

/** The id of the message that is being sent, if it has come back before: it may do so again. */
export const sentAgain = ({ turns, queued }: Chat): string | undefined =>
  queued.find(
    ({ id, state, attempts }) =>
      attempts > (state === 'sending' ? 1 : 0) && turns.some((turn) => turn.id === id && !turn.delivery),
  )?.id;
