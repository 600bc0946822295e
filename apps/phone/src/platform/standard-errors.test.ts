/*
 * Checks that failures of a plain-error client come out of `withStandardErrors` as the errors
 * browsers throw. `phoneFetch` wraps a fake client that fails at once, fails after one chunk or
 * delivers two, and records the options it was sent. The tests read its answers as text, JSON or a
 * stream.
 */
import { expect, test } from 'vitest';
import { withStandardErrors } from './standard-errors';

const failed = () => new Error('fetch failed: connection reset');

/** Answers as the phone's client does: every failure is a plain error, reading the body included. */
function phoneFetch(answer: 'nothing' | 'half' | 'whole', sent: RequestInit[] = []) {
  return withStandardErrors(async (_url, init = {}) => {
    sent.push(init);
    if (answer === 'nothing') throw failed();
    // Half gives '{}' and then fails; whole gives '{}{}' and then closes, which is complete text
    // but no JSON.
    let chunks = answer === 'half' ? 1 : 2;
    const body = new ReadableStream({
      pull(controller) {
        if (chunks-- > 0) controller.enqueue(new TextEncoder().encode('{}'));
        else if (answer === 'half') controller.error(failed());
        else controller.close();
      },
    });
    const response = new Response(body);
    // Looks `text` up at the call, so it reads through the guarded one that the wrapper later sets
    // on this same response.
    response.json = async () => JSON.parse(await response.text());
    return response;
  });
}

const readWhole = async (response: Response) => {
  const reader = response.body!.getReader();
  while (!(await reader.read()).done);
};

test.each<[string, Parameters<typeof phoneFetch>[0], (response: Response) => Promise<unknown>]>([
  ['no answer', 'nothing', async () => {}],
  ['a text cut short', 'half', (response) => response.text()],
  ['a stream cut short', 'half', readWhole],
])('%s is a lost connection, or an abort once the caller stopped it', async (_case, answer, read) => {
  const fetch = phoneFetch(answer);
  await expect(fetch('/').then(read)).rejects.toBeInstanceOf(TypeError);
  // The fake ignores the signal and fails as before; the wrapper finds it aborted and picks the
  // other error.
  await expect(fetch('/', { signal: AbortSignal.abort() }).then(read)).rejects.toMatchObject({
    name: 'AbortError',
  });
});

test('an answer that is no JSON is neither', async () => {
  await expect(phoneFetch('whole')('/').then((response) => response.json())).rejects.toBeInstanceOf(
    SyntaxError,
  );
});

test('looking at the body without reading it leaves it to be read as text', async () => {
  const response = await phoneFetch('whole')('/');
  expect(response.body).toBeTruthy();
  expect(await response.text()).toBe('{}{}');
});

test('a cache mode travels as a header, since the client ignores it', async () => {
  const sent: RequestInit[] = [];
  await phoneFetch('whole', sent)('/', { cache: 'no-store', headers: { accept: 'a/b' } });
  expect(Object.fromEntries(new Headers(sent[0]!.headers))).toEqual({
    accept: 'a/b',
    'cache-control': 'no-cache',
  });
});
