/*
 * Checks which text and which way out turnError picks for a failed turn, including which field
 * wins when several are set.
 */
import { emptyAnswer } from '@ruvo/client/transcript/new-turns';
import type { Turn } from '@ruvo/client/transcript/turns';
import { expect, test } from 'vitest';
import { textOf } from '#/design/text/verbatim';
import { turnError } from './turn-error';

// The second and third rows both have an interrupted notice and an error. Only the one with a
// stopCause keeps its own error text; the other gets the notice's words.
test.each<[Partial<Turn>, RegExp, string | undefined]>([
  [{ errorCode: 'context_full', error: 'Too long.' }, /^This chat is too long/, 'new chat'],
  [{ stopCause: 'app_quit', notice: 'interrupted', error: 'Ruvo was closed.' }, /was closed/, 'continue'],
  [{ notice: 'interrupted', error: 'Lost.' }, /^Ruvo restarted/, 'continue'],
  [{ notice: 'partial' }, /^This didn’t finish/, 'retry'],
  [{ notice: 'automation' }, /^A scheduled task/, undefined],
  [{ notice: 'notRun' }, /^Something went wrong/, 'retry'],
  [{ error: 'The model is overloaded.' }, /overloaded/, 'retry'],
  [{}, /^Something went wrong/, 'retry'],
])('an answer that failed with %j', (how, text, wayOut) => {
  const error = turnError({ ...emptyAnswer(), status: 'error', ...how });
  expect(textOf(error.text)).toMatch(text);
  expect(error.wayOut).toBe(wayOut);
});
