/*
 * Feeds errors to `friendly` and compares the sentence that comes out. The table covers a refusal
 * whose message is shown as it is, a lost connection, an instance that isn't available whatever
 * its status, and texts that `writtenMessage` turns down. A second test passes `otherwise`, which
 * replaces the general sentence.
 */
import { INSTANCE_UNAVAILABLE, OstrelApiError } from '@ruvo/client/calls/errors';
import { expect, test } from 'vitest';
import { friendly } from './friendly';

const refused = (code: string, message: string, status = 400) => new OstrelApiError(status, code, message);

test.each<[error: unknown, sentence: string]>([
  [refused('conflict', 'Another chat already has that name.', 409), 'Another chat already has that name.'],
  [new TypeError('Failed to fetch'), 'Can’t reach the server. Check your connection and try again.'],
  [refused(INSTANCE_UNAVAILABLE, 'no capacity', 503), 'Ruvo is still waking up. Try again in a moment.'],
  // Nothing waits to be sent here.
  [refused(INSTANCE_UNAVAILABLE, 'no capacity', 429), 'Ruvo is still waking up. Try again in a moment.'],
  // What nobody wrote for people.
  [refused('invalid', 'message: must not be empty'), 'Something went wrong.'],
  [refused('http_502', 'Bad Gateway', 502), 'Something went wrong.'],
  [
    refused('internal', "TypeError: Cannot read properties of undefined (reading 'id')"),
    'Something went wrong.',
  ],
  [new SyntaxError('Unexpected token < in JSON at position 0'), 'Something went wrong.'],
  ['lost', 'Something went wrong.'],
])('%s', (error, sentence) => {
  expect(friendly(error)).toBe(sentence);
});

test('what failed is said instead where the server knows no reason either', () => {
  // This message equals `WENT_WRONG`, so `writtenMessage` counts it as no reason, and `otherwise`
  // wins.
  const error = refused('internal', 'Something went wrong.', 500);
  expect(friendly(error, "Couldn't open this plan.")).toBe("Couldn't open this plan.");
});
