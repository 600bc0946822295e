// How a run can end, and what its last event and its record say then.

import type { RunOutcome } from '@ruvo/client/transcript/turns';

export type Ending =
  | { state: 'completed' }
  | { state: 'failed'; code: string; error: string }
  | { state: 'cancelled' }
  /** The instance went away under the run, which can be resumed. */
  | { state: 'interrupted'; cause: 'signed_out' | 'app_quit' | 'app_restarted' }
  /** Nobody knows what became of it: no event, no record. */
  | { state: 'lost' };
export type KnownEnding = Exclude<Ending, { state: 'lost' }>;

/** Thrown by a scene in which the assistant fails. */
export class RunFailure extends Error {
  constructor(
    readonly code: string,
    message: string,
  ) {
    super(message);
  }
}

export function failureOf(error: unknown): Ending {
  const code = error instanceof RunFailure ? error.code : 'agent_error';
  return { state: 'failed', code, error: error instanceof Error ? error.message : String(error) };
}

export function lastEventOf(ending: KnownEnding, answer: string): [type: string, fields: object] {
  switch (ending.state) {
    case 'completed':
      return ['run.completed', { final_response: answer }];
    case 'failed':
      return ['run.failed', { code: ending.code, error: ending.error, retryable: true }];
    case 'cancelled':
      return ['run.cancelled', {}];
    case 'interrupted':
      return ['run.cancelled', { restarted: true, stop_reason: ending.cause }];
  }
}

/** Only runs that didn't end well are on record. */
export function outcomeOf(ending: KnownEnding): Pick<RunOutcome, 'state' | 'by' | 'error'> | null {
  switch (ending.state) {
    case 'completed':
      return null;
    case 'failed':
      return { state: 'failed', error: ending.error };
    case 'cancelled':
      return { state: 'cancelled', by: 'user' };
    case 'interrupted':
      return { state: 'interrupted' };
  }
}
