/*
 * Checks two halves of the error handling: how an HTTP answer becomes an `OstrelApiError`, and how
 * the predicates then sort errors by class, status, code or wording. The first half passes real
 * `Response` objects through `toError`; the second mostly builds its errors by hand, so a fault in
 * parsing doesn't blur a fault in sorting. Nothing here needs a network.
 */
import { describe, expect, test } from 'vitest';
import {
  invalidFields,
  isClientUpdateRequired,
  isInstanceUnavailable,
  isNetworkError,
  isRefused,
  OstrelApiError,
  parseRetryAfter,
  toError,
  transient,
} from './errors';

const answer = (body: string | null, status = 400, statusText = '') =>
  toError(new Response(body, { status, statusText }));

describe('a refused call', () => {
  // An empty message stays empty, because only a missing one falls back to the status text. The
  // page has status 400, so it gets as far as the JSON parser, whose failure leaves the defaults.
  test.each([
    ['a code and a message', '{"error":{"code":"busy","message":"Later."}}', 'busy', 'Later.'],
    ['a code alone', '{"error":{"code":"busy"}}', 'busy', 'Bad Request'],
    ['an empty message', '{"error":{"message":""}}', 'http_400', ''],
    ['a text as error', '{"error":"No."}', 'http_400', 'No.'],
    ['a message alone', '{"message":"No."}', 'http_400', 'No.'],
    ['null', 'null', 'http_400', 'Bad Request'],
    ['a page', '<html>Bad gateway</html>', 'http_400', 'Bad Request'],
  ])('reads %s', async (_, body, code, message) => {
    expect(await answer(body, 400, 'Bad Request')).toMatchObject({ status: 400, code, message });
  });

  // Without a body and with an empty status text, only the last fallback is left.
  test('always has something to show', async () => {
    expect((await answer(null)).message).toBe('Request failed');
  });

  test('keeps the body, its details and the wait that the server asked for', async () => {
    const body = { error: { code: 'run_active', details: { runId: 'r1' } } };
    const error = await toError(Response.json(body, { status: 409, headers: { 'Retry-After': '1.5' } }));
    expect(error).toMatchObject({ body, details: { runId: 'r1' }, retryAfterMs: 1500 });
  });
});

// The clock stands at 1000 ms, so the date three seconds after the epoch gives 3000 - 1000 = 2000.
// Waits that would be negative become 0, while unreadable or empty headers give no wait at all.
test.each([
  ['120', 120_000],
  [' 0 ', 0],
  ['-5', 0],
  ['Thu, 01 Jan 1970 00:00:03 GMT', 2000],
  ['Thu, 01 Jan 1970 00:00:00 GMT', 0],
  ['soon', undefined],
  ['', undefined],
  [null, undefined],
])('a retry-after of %j waits %j ms', (header, ms) => {
  expect(parseRetryAfter(header, 1000)).toBe(ms);
});

// Paths in the details win over the message; empty ones are dropped and repeated ones merged.
test.each([
  ['names the fields', 'bad', { fields: [{ path: 'name' }, { path: '' }, { path: 'name' }] }, ['name']],
  [
    'reads them from the message',
    'email: is no address; profile.name: is empty',
    undefined,
    ['email', 'profile.name'],
  ],
  ['finds none', 'Something is wrong', undefined, []],
])('a validation error %s', (_, message, details, fields) => {
  expect(invalidFields(new OstrelApiError(400, 'invalid', message, { details }))).toEqual(fields);
});

test('codes mean something only together with what they stand for', () => {
  expect(isInstanceUnavailable(new OstrelApiError(429, 'instance_unavailable', ''))).toBe(true);
  expect(isInstanceUnavailable(new OstrelApiError(503, 'instance_unavailable', ''))).toBe(false);
  expect(isClientUpdateRequired(new OstrelApiError(426, 'anything', ''))).toBe(true);
  expect(isClientUpdateRequired(new OstrelApiError(400, 'client_update_required', ''))).toBe(true);
  expect(invalidFields({ code: 'invalid', message: 'email: bad' })).toEqual([]);
});

// The class is checked before the wording: the 503 and the abort both carry matching texts, yet
// neither counts as lost.
test.each([
  [new TypeError('anything'), true],
  [new Error('Network Request Failed'), true],
  ['The request timed out', true],
  [new Error('Wrong password'), false],
  [new OstrelApiError(503, 'x', 'network request failed'), false],
  [Object.assign(new Error('fetch failed'), { name: 'AbortError' }), false],
  [null, false],
])('%o: a lost connection? %s', (error, lost) => {
  expect(isNetworkError(error)).toBe(lost);
});

// 408 and 425 leave the outcome open although they are below 500; a waking instance is a refusal
// even with 503.
test.each([
  [409, 'conflict', true, false],
  [409, 'instance_asleep', true, true],
  [429, 'rate_limited', true, true],
  [408, 'http_408', false, true],
  [425, 'http_425', false, true],
  [500, 'internal', false, true],
  [503, 'http_503', false, true],
  [503, 'instance_asleep', true, true],
  [503, 'instance_unavailable', true, true],
])('after %d with %s, surely nothing was done: %s; it passes: %s', (status, code, refused, passes) => {
  const error = new OstrelApiError(status, code, '');
  expect([isRefused(error), transient(error)]).toEqual([refused, passes]);
  expect(isRefused({ status, code })).toBe(false);
});

// `toError` turns such a page into a 502, which leaves the outcome open. The JSON answer keeps its
// status.
test.each([401, 403])(
  'a page that comes with %d is no refusal: something on the way lets nobody through',
  async (status) => {
    const headers = { 'content-type': 'text/html; charset=utf-8' };
    expect(isRefused(await toError(new Response('<h1>Sign in</h1>', { status, headers })))).toBe(false);
    expect(isRefused(await toError(Response.json({}, { status })))).toBe(true);
  },
);
