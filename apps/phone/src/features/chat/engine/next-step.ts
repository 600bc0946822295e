import { runIdOf, type SessionRow } from '@ruvo/client/chats/session-rows';
import { nextQueued, type SteerItem } from '@ruvo/client/transcript/steering';
import type { OutboxEntry } from '#/state/outbox/outbox-rules';
import type { ChatState } from './chat-state';

export type NextStep =
  | { do: 'catch up' }
  | { do: 'deliver'; message: OutboxEntry }
  | { do: 'send steer'; steer: SteerItem }
  /** Nothing before that time, unless something happens. */
  | { do: 'wait'; until: number };

interface Around {
  now: number;
  online: boolean;
  /** The chat as the list of chats has it. */
  row?: SessionRow;
}

const NEVER = Number.POSITIVE_INFINITY;

/** What a chat does next: whatever happened, this alone decides it. */
export function nextStep(state: ChatState, { now, online, row }: Around): NextStep {
  const { doing, sessionId, waiting, typed, steers, editingSteer, checkAt, seenRun } = state;
  const [head] = waiting;
  const dueAt = head?.state === 'queued' ? head.nextAt : NEVER;
  const due = head && dueAt <= now ? head : undefined;
  if (due && due.id === typed && (doing.is === 'idle' || doing.is === 'looking')) return deliver(due);
  if (doing.is !== 'idle') return { do: 'wait', until: NEVER };

  const steer = nextQueued(steers, sessionId, editingSteer);
  const runId = runIdOf(row);
  const lookAt = runId && runId !== seenRun ? now : (checkAt ?? (steer?.unsure ? now : NEVER));
  if (sessionId && lookAt <= now) return { do: 'catch up' };
  if (!online) return { do: 'wait', until: lookAt };
  if (due) return deliver(due);
  if (steer && !steer.unsure) return { do: 'send steer', steer };
  return { do: 'wait', until: Math.min(lookAt, dueAt) };
}

const deliver = (message: OutboxEntry): NextStep => ({ do: 'deliver', message });
