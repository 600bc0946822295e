import { runIdOf, type SessionRow } from '@ruvo/client/chats/session-rows';
import { dueAt, firstInLine, type OutboxEntry } from '#/state/outbox/outbox-rules';
import { type ChatState, isFree, isPlaced } from './chat-state';

type NextStep =
  | { do: 'catch up' }
  /** The conversation, in which a reply is heard already. */
  | { do: 'load' }
  | { do: 'deliver'; message: OutboxEntry }
  /** Nothing before that time, unless something happens. */
  | { do: 'wait'; until: number };

interface Around {
  now: number;
  online: boolean;
  /** The chat as the list of chats has it. */
  row?: SessionRow;
  /** The conversation is arriving, and not asked for again before then. */
  arrivingUntil?: number;
}

const NEVER = Number.POSITIVE_INFINITY;

/** What a chat does next: whatever happened, this alone decides it. */
export function nextStep(state: ChatState, { now, online, row, arrivingUntil = 0 }: Around): NextStep {
  const { doing, sessionId, waiting, typed, seenRun, loading, loadError } = state;
  const checkAt = Math.max(state.checkAt ?? NEVER, arrivingUntil);
  // Whoever rewrites one of them wants to have it read before what was written after it.
  const isEdited = waiting.some(({ steer }) => steer?.edit !== undefined);
  const head = isEdited ? undefined : firstInLine(waiting);
  const headAt = dueAt(head, now);
  const due = headAt <= now ? head : undefined;
  if (due && due.id === typed && isFree(state)) return deliver(due);
  if (doing.is === 'streaming' || doing.is === 'following') {
    const isMissing = (loading || loadError !== null) && isPlaced(doing);
    const loadAt = isMissing ? checkAt : NEVER;
    return loadAt <= now ? { do: 'load' } : { do: 'wait', until: loadAt };
  }
  if (doing.is !== 'idle') return { do: 'wait', until: NEVER };

  const runId = runIdOf(row);
  const lookAt = runId && runId !== seenRun ? now : checkAt;
  if (sessionId && lookAt <= now) return { do: 'catch up' };
  if (!online) return { do: 'wait', until: lookAt };
  return due ? deliver(due) : { do: 'wait', until: Math.min(lookAt, headAt) };
}

const deliver = (message: OutboxEntry): NextStep => ({ do: 'deliver', message });
