/*
 * Runs `uploadFile` against a fake client that records each call as method and path and lets the
 * test decide the answer. Time comes from a manual clock, so waits between attempts pass only when
 * a test advances it. The cases go through both routes, one request or pieces, and through what
 * ends or bends them: faults, a server that names another place, cancelling, silence and empty
 * files. Two tests cover the chunk sizes alone, and one uses a real `ClientBase` over a scripted
 * fetch to include its time limit.
 */
import { expect, test, vi } from 'vitest';
import { ClientBase } from '../calls/client-base';
import { OstrelApiError } from '../calls/errors';
import type { RequestOptions } from '../client-options';
import { abortableSleep } from '../streams/abortable-sleep';
import { noAnswer } from '../testing/bad-network';
import { ManualClock } from '../testing/manual-clock';
import { reply, scriptedFetch } from '../testing/scripted-fetch';
import { testOptions } from '../testing/test-client';
import { halvedChunk, nextChunkSize } from './chunk-size';
import { UPLOAD_SINGLE_SHOT, type UploadOptions, uploadFile } from './upload-file';
import type { UploadSource } from './upload-source';

const KB = 1024;
const MB = KB * KB;
const FILES = '/u/ostrel-cloud/files';

/**
 * `count` is the number of this call, from 1. An answer that is falsy stands for success, an
 * answer that throws for a failed request.
 */
type Answer = (call: string, options: RequestOptions, count: number) => unknown;

/** Uploads to a server that answers as the test says. Without an answer, all goes well. */
function uploading(source: Partial<UploadSource>, answer: Answer = () => undefined, options?: UploadOptions) {
  const clock = new ManualClock();
  const calls: string[] = [];
  const client = {
    clock,
    async request<T>(_base: 'edge', path: string, init: RequestOptions): Promise<T> {
      const call = `${init.method} ${path.replace(FILES, '')}`;
      calls.push(call);
      const given = answer(call, init, calls.length);
      // `||` rather than `??`, because answers such as `call.startsWith('PUT') && …` give false
      // for other calls. The slash in the upload's id has to come out as %2F in later paths.
      return (given || (call.endsWith('/uploads') ? { uploadId: 'a/b' } : {})) as T;
    },
  };
  const size = source.size ?? 3;
  const data = (start: number, end: number) => new Uint8Array(end - start);
  const done = uploadFile(client, { name: 'a.txt', data, ...source, size }, options);
  // Marks the promise as handled, so that a failure while the test still advances the clock isn't
  // reported as an unhandled rejection. `done` itself still rejects for whoever awaits it.
  done.catch(() => {});
  return { clock, calls, done };
}

const failing = (status: number, body?: object) => () => {
  throw new OstrelApiError(status, 'x', 'Refused.', { body });
};

test('a small file goes in one request, a larger one in pieces', async () => {
  const small = uploading({ name: 'a b.md', size: UPLOAD_SINGLE_SHOT }, () => ({ id: 'f' }), {
    sessionId: 'chat',
  });
  expect(await small.done).toEqual({ id: 'f' });
  expect(small.calls).toEqual(['POST ?name=a+b.md&mime=text%2Fmarkdown&sessionId=chat']);

  const progress = vi.fn();
  // One byte over the limit is enough for pieces. The clock stands still, so the first 256 KB seem
  // to take no time and the next chunk grows enough to hold the whole rest.
  const large = uploading({ size: UPLOAD_SINGLE_SHOT + 1 }, undefined, { onProgress: progress });
  await large.done;
  expect(large.calls).toEqual([
    'POST /uploads',
    'PUT /uploads/a%2Fb?offset=0',
    `PUT /uploads/a%2Fb?offset=${256 * KB}`,
    'POST /uploads/a%2Fb/complete',
  ]);
  // One report before the first piece and one after each. `inFlight` is cut off at the file's
  // size, and is gone once nothing is left to send.
  expect(progress.mock.calls).toEqual([
    [0, MB + 1, { inFlight: [0, 256 * KB] }],
    [256 * KB, MB + 1, { inFlight: [256 * KB, MB + 1] }],
    [MB + 1, MB + 1, undefined],
  ]);
});

// 256 KB in 500 ms lead to 768 KB. However fast a chunk was, the next is at most four times as
// large and never above the given largest; after a slow one it stays at 256 KB.
test.each([
  [256 * KB, 256 * KB, 500, 8 * MB, 768 * KB],
  [256 * KB, 256 * KB, 3000, 8 * MB, 256 * KB],
  [256 * KB, 256 * KB, 100, 8 * MB, MB],
  [256 * KB, 256 * KB, 0, 8 * MB, MB],
  [4 * MB, 4 * MB, 100, 8 * MB, 8 * MB],
  [100_000, 100_000, 100, 100_000, 100_000],
])('after chunks of %d: %d bytes in %d ms, at most %d, make the next %d', (size, sent, ms, largest, next) => {
  expect(nextChunkSize(size, sent, ms, largest)).toBe(next);
});

test('after trouble chunks are half as large, down to the smallest', () => {
  expect([MB, 512 * KB, 256 * KB].map((size) => halvedChunk(size, 8 * MB))).toEqual([
    512 * KB,
    256 * KB,
    256 * KB,
  ]);
});

test('a passing fault is tried again, a lasting one is not', async () => {
  const passing = uploading({}, (_call, _options, count) => (count < 4 ? failing(503)() : { id: 'f' }));
  // The waits are 500, 1000 and 2000 ms, so the fourth attempt starts at 3500 ms and not one
  // millisecond sooner.
  await passing.clock.advance(3499);
  expect(passing.calls).toHaveLength(3);
  await passing.clock.advance(1);
  expect(await passing.done).toEqual({ id: 'f' });

  // 400 and 409 are below 500, and 501 and 507 are the server faults that count as lasting. A 409
  // leads to another offset only when a file goes in pieces.
  for (const status of [400, 409, 501, 507]) {
    const lasting = uploading({}, failing(status));
    await expect(lasting.done).rejects.toThrow('Refused.');
    expect(lasting.calls).toHaveLength(1);
  }
});

test('the server’s own place wins, and progress never falls', async () => {
  const sent: number[] = [];
  // The third call is the second piece, at 256 KB. The server refuses it and says it has 7 bytes,
  // so the next piece starts at 7 and the chunk is halved from 1 MB to 512 KB.
  const { calls, done } = uploading(
    { size: 2 * MB },
    (call, _options, count) =>
      count === 3 && call.startsWith('PUT') && failing(409, { error: { received: 7 } })(),
    { onProgress: (bytes) => sent.push(bytes) },
  );
  await done;
  expect(calls.slice(2, 4)).toEqual([`PUT /uploads/a%2Fb?offset=${256 * KB}`, 'PUT /uploads/a%2Fb?offset=7']);
  // The third report stays at 256 KB although the server fell back to 7. The fourth is 7 plus the
  // halved chunk.
  expect(sent.slice(0, 4)).toEqual([0, 256 * KB, 256 * KB, 512 * KB + 7]);
});

// The first three answers can't be true: no number, no whole number, or more than the 256 KB sent
// so far. These end the upload at once. Standing still is allowed 20 times, so the 21st refusal
// ends it.
test.each([
  ['says nothing', {}, 1],
  ['names half a byte', { received: 0.5 }, 1],
  ['has more than was sent', { received: MB }, 1],
  ['never comes further', { received: 0 }, 21],
])('a server that refuses and %s ends the upload', async (_what, body, tries) => {
  const { calls, done } = uploading(
    { size: 2 * MB },
    (call) => call.startsWith('PUT') && failing(409, body)(),
  );
  await expect(done).rejects.toMatchObject({ status: 409 });
  expect(calls.filter((call) => call.startsWith('PUT'))).toHaveLength(tries);
  // A failed upload is also dropped on the server.
  expect(calls.at(-1)).toBe('DELETE /uploads/a%2Fb');
});

test('a server that accepts everything and keeps nothing ends the upload', async () => {
  // No refusal comes here, so there is no server error to pass on and the upload ends with its
  // own.
  const { done } = uploading({ size: 2 * MB }, (call) => call.startsWith('PUT') && { received: 0 });
  await expect(done).rejects.toThrow('The server lost track of this upload. Try again.');
});

test('a server that takes less at a time than it is sent gets it all', async () => {
  const { calls, done } = uploading({ size: 3 * MB }, (call) => {
    // Each piece brings only 100,000 bytes, so 3 MB take 32 of them. That is more than the 20
    // resyncs allowed, but a piece that gets further doesn't count as one.
    const offset = Number(call.split('offset=')[1]);
    return call.startsWith('PUT') && { received: Math.min(3 * MB, offset + 100_000) };
  });
  await done;
  expect(calls.at(-1)).toBe('POST /uploads/a%2Fb/complete');
});

test('cancelling ends a wait at once, and drops what the server has', async () => {
  const cancel = new AbortController();
  const { clock, calls, done } = uploading(
    { size: 2 * MB },
    (call) => call.startsWith('PUT') && failing(500)(),
    { signal: cancel.signal },
  );
  // 100 ms is within the first wait of 500 ms, so the cancel lands between two attempts.
  await clock.advance(100);
  cancel.abort();
  await expect(done).rejects.toMatchObject({ name: 'AbortError', message: 'The upload was cancelled.' });
  expect(calls.at(-1)).toBe('DELETE /uploads/a%2Fb');
  // The signal is looked at before the size, so even an empty file ends as cancelled here.
  const late = uploading({ size: 0 }, undefined, { signal: cancel.signal });
  await expect(late.done).rejects.toMatchObject({ name: 'AbortError' });
});

test('an upload may take as long as it likes, but not be silent', async () => {
  const clock = new ManualClock();
  let isSilent = false;
  const { http, lines } = scriptedFetch(async (call) => {
    if (isSilent) return noAnswer(call);
    // 25 seconds stay under the 30 that one request may be silent, while the upload as a whole
    // takes far longer than that.
    await abortableSleep(25_000, undefined, clock);
    return reply(call.url.endsWith('/uploads') ? { uploadId: 'u' } : {});
  });
  const client = new ClientBase(testOptions({ clock, fetch: http }));
  const upload = () =>
    uploadFile(client, { name: 'a', size: 3 * MB, data: (from, to) => new Uint8Array(to - from) });
  const done = upload();
  await clock.advance(15 * 60_000);
  expect(await done).toEqual({});

  isSilent = true;
  const asked = lines().length;
  const lost = expect(upload()).rejects.toThrow('The server did not answer in time.');
  // Four attempts of 30 seconds and waits of 3.5 seconds come to 123.5 seconds, so 200 are enough
  // for the opening request to give up.
  await clock.advance(200_000);
  await lost;
  expect(lines()).toHaveLength(asked + 4);
});

test('contents are compared with the name, once, before anything is sent', async () => {
  const onContentCheck = vi.fn();
  const pdf = new Blob(['%PDF-1.7'], { type: 'application/pdf' });
  // The source names no MIME type, so the one in the request comes from the Blob, not from the
  // ".png".
  const { done, calls } = uploading({ name: 'a.png', size: 8, data: pdf }, undefined, { onContentCheck });
  await done;
  expect(onContentCheck.mock.calls).toEqual([[{ ext: 'png', expected: 'image', actual: 'pdf' }]]);
  expect(calls).toEqual(['POST ?name=a.png&mime=application%2Fpdf']);

  // A failed read only makes the check report null. The upload then reads the data again and ends
  // with that error, which isn't one to try again.
  const data = () => Promise.reject(new Error('Gone.'));
  const unreadable = uploading({ name: 'a.png', data }, undefined, { onContentCheck });
  await expect(unreadable.done).rejects.toThrow('Gone.');
  expect(onContentCheck).toHaveBeenLastCalledWith(null);
});

test('an empty file is refused here', async () => {
  const { calls, done } = uploading({ size: 0 });
  await expect(done).rejects.toMatchObject({ status: 400, code: 'empty_file' });
  expect(calls).toEqual([]);
});
