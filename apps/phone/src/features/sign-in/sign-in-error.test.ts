/*
 * Tests how a failed sign-in becomes one sentence, the field it concerns and whether a newer app
 * is needed. Small builders make server refusals that differ in code, message and details, and the
 * tables pair each failure with the words expected.
 */
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { expect, test } from 'vitest';
import { verbatim } from '#/design/text/verbatim';
import { signInError } from './sign-in-error';

/**
 * The status is 400 whatever the code, so in these rows it is the code, the message or the details
 * that make the difference.
 */
const refused = (code: string, message = 'As the server put it', details?: Record<string, unknown>) =>
  new OstrelApiError(400, code, message, { details });
const invalid = (...fields: string[]) =>
  refused('invalid', 'As the server put it', { fields: fields.map((path) => ({ path })) });

const EMAIL = 'Enter a full email address, like name@example.com.';
const WRONG = 'Email or password is wrong.';
/**
 * Text that comes from the server is wrapped by verbatim, while the app's own sentences are plain
 * strings, so the expected value needs the same wrapping.
 */
const ITS_OWN = verbatim('As the server put it');

// With several fields at fault, email comes before name, and name before password and code. An
// unauthorized refusal is told apart by how its message begins, and "No." matches no known
// beginning, so it falls back to the wrong password. A rate limit keeps the server's words only if
// retryAfterSec is a number.
test.each<[string, unknown, unknown]>([
  ['an odd address, whatever else', invalid('password', 'email'), EMAIL],
  ['a long name', invalid('code', 'name'), 'Enter a name up to 80 characters.'],
  ['an odd code', invalid('code'), 'Enter the 6-digit code from the email.'],
  ['an odd password', invalid('password'), WRONG],
  ['another field', invalid('device'), 'Check what you entered and try again.'],
  ['no field named', invalid(), ITS_OWN],
  ['a wrong password', refused('unauthorized', 'Wrong email or password.'), WRONG],
  [
    'a wrong code',
    refused('unauthorized', 'Wrong code'),
    'That code isn’t right. Check the latest email from Ruvo AI.',
  ],
  ['an old code', refused('unauthorized', 'Code expired'), 'That code has expired. Send a new code.'],
  [
    'a code tried too often',
    refused('unauthorized', 'Too many attempts'),
    'Too many tries. Send a new code.',
  ],
  ['another refusal', refused('unauthorized', 'No.'), WRONG],
  ['a taken address', refused('conflict'), 'That email already has an account. Sign in instead.'],
  ['too many tries', refused('rate_limited'), 'Too many tries. Wait a minute and try again.'],
  ['too many tries, with a time', refused('rate_limited', undefined, { retryAfterSec: 9 }), ITS_OWN],
  ['any other refusal', refused('closed'), ITS_OWN],
  ['a server behind a broken gateway', refused('http_502', 'Bad Gateway'), 'Something went wrong'],
  ['an answer that is none', new SyntaxError('JSON Parse error'), 'Something went wrong'],
  [
    'a lost connection',
    new TypeError('Failed to fetch'),
    'Can’t reach the server. Check your connection and try again.',
  ],
  ['an error of the phone', new Error('As the server put it'), ITS_OWN],
  ['what is no error', undefined, 'Something went wrong'],
  ['words that explain already', 'Enter your work email first.', 'Enter your work email first.'],
])('%s', (_case, failure, text) => {
  // False means signing in, where an invalid password reads as a wrong one rather than a short
  // one.
  expect(signInError(failure, false)).toMatchObject({ text, update: false });
});

test('a new password is told what it lacks', () => {
  // The field is looked up by the sentence itself, so a changed sentence has to stay a key of that
  // map.
  expect(signInError(invalid('password'), true)).toMatchObject({
    text: 'Use at least 8 characters for your password.',
    field: 'password',
  });
});

const UPDATE = 'Please update Ruvo AI to sign in.';

// The demand is checked before the code is explained; otherwise the unauthorized row would end as
// a wrong password. The last row is no Error at all, so its words are unwrapped first.
test.each<[string, unknown]>([
  ['its code', refused('client_update_required')],
  ['its status', new OstrelApiError(426, 'http_426', '')],
  ['its message', refused('unauthorized', `${UPDATE} Now.`)],
  ['the words of a sign-in page', verbatim(UPDATE)],
])('a demand for a newer app is known by %s', (_case, failure) => {
  // The fixed sentence is returned, without the "Now." that one server message adds. toEqual also
  // makes sure that no field is set.
  expect(signInError(failure, false)).toEqual({ text: UPDATE, update: true });
});
