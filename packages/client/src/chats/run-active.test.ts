/*
 * Checks that the run id is found wherever a refusal's body holds it, and that errors with another
 * code pass through unchanged.
 */
import { expect, test } from 'vitest';
import { OstrelApiError } from '../calls/errors';
import { runActiveId, withRunActive } from './run-active';

const refusal = (body: object, code = 'run_active') => new OstrelApiError(409, code, 'Busy', { body });

test.each([
  [{ error: { run_id: 'r' } }, 'r'],
  [{ error: { details: { run_id: 'r' } } }, 'r'],
  [{ error: { details: { runId: 'r' } } }, 'r'],
  [{ run_id: 'r' }, 'r'],
  [{}, null],
])('the run that is in the way is found in %o', (body, runId) => {
  // With an empty body, the code alone still marks the chat as busy, hence null and not undefined.
  const error = withRunActive(refusal(body));
  expect(error.details).toEqual({ runId });
  expect(runActiveId(error)).toBe(runId);
});

test('other errors stay as they are', () => {
  // The body names a run, but the code decides.
  const other = refusal({ run_id: 'r' }, 'conflict');
  expect(withRunActive(other).details).toBeUndefined();
  expect(runActiveId(other)).toBeUndefined();
  expect(runActiveId(null)).toBeUndefined();
});
