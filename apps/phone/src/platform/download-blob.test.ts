/*
 * Runs `downloadBlob` against a replaced `fetch`, whose body the test sends piece by piece, on a
 * clock that the test moves. So long silences take no real time.
 */
import { ManualClock } from '@ruvo/client/testing/manual-clock';
import { expect, test, vi } from 'vitest';
import { clock } from './clock';
import { downloadBlob } from './download-blob';

vi.mock('./clock', () => ({ clock: new ManualClock() }));
/**
 * The same object that `downloadBlob` counts by, so advancing it here uses up the limit there.
 */
const time = clock as ManualClock;

/** Asks for a file, and gives what sends it piece by piece. */
function begin(name: string, type: string) {
  const { readable, writable } = new TransformStream<Uint8Array>();
  const writer = writable.getWriter();
  vi.stubGlobal('fetch', async (_url: string, { signal }: RequestInit) => {
    // A real fetch breaks off its body on an abort. This one has to be told, or reading would
    // never end.
    signal?.addEventListener('abort', () => void writer.abort().catch(() => {}));
    return new Response(readable, { headers: { 'content-type': type } });
  });
  const file = { name, url: 'https://edge.example/f_plan', headers: {} };
  const arrived = downloadBlob({ ...file, signal: new AbortController().signal });
  // Not awaited, as a write may wait for its reader, and it fails once the stream is aborted.
  const send = (text: string) => void writer.write(new TextEncoder().encode(text)).catch(() => {});
  return { arrived, send, end: () => void writer.close().catch(() => {}) };
}

test('a file may take its time, but not fall silent', async () => {
  const slow = begin('plan.txt', 'text/plain');
  for (const letter of 'abc') {
    // Three waits make 87 s, well over the limit of 30 s, but each piece starts the count anew.
    await time.advance(29_000);
    slow.send(letter);
  }
  slow.end();
  const blob = await slow.arrived;
  expect([await blob.text(), blob.type]).toEqual(['abc', 'text/plain']);

  const stalled = begin('plan.txt', 'text/plain');
  stalled.send('a');
  // Listens before the clock moves, or the rejection would come with nobody to handle it.
  const failed = expect(stalled.arrived).rejects.toThrow('in time');
  await time.advance(31_000);
  await failed;
});

test.each([
  ['plan.txt', false],
  ['.thumb.webp', false],
  ['page.html', true],
  ['page', true],
])('a web page that comes for %s is the file: %s', async (name, isFile) => {
  const { arrived, end } = begin(name, 'text/html; charset=utf-8');
  end();
  const came = arrived.then(
    () => true,
    () => false,
  );
  expect(await came).toBe(isFile);
});
