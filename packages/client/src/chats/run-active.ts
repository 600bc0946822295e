// While a run goes on in a chat, servers refuse others with "run_active" and name that run, each kind of server in
// another place of the answer.

import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { OstrelApiError } from '../calls/errors';

/** Notes the active run's id in the error's `details`, where the client's readers look for it. */
export function withRunActive<E>(error: E): E {
  if (!(error instanceof OstrelApiError) || error.code !== 'run_active') return error;
  const body = recordOf(error.body);
  const inner = recordOf(body.error);
  const details = recordOf(inner.details);
  const runId = inner.run_id ?? details.run_id ?? details.runId ?? body.run_id;
  error.details = { ...error.details, runId: typeof runId === 'string' ? runId : null };
  return error;
}

/**
 * The id of the active run, null when the refusal names none, undefined for every other error: callers can
 * tell a busy chat without a known run from another failure.
 */
export function runActiveId(error: unknown): string | null | undefined {
  const refusal = recordOf(error);
  if (refusal.code !== 'run_active') return undefined;
  const details = recordOf(refusal.details);
  const body = recordOf(refusal.body);
  const runId =
    refusal.runId ??
    details.runId ??
    details.run_id ??
    body.run_id ??
    body.runId ??
    recordOf(body.error).run_id;
  return isText(runId) ? runId : null;
}
