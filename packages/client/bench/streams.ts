/*
 * Measures the event-stream reader in two ways. One sets it against merely decoding the same bytes
 * and parsing JSON whose places were found beforehand; the other sets a stream eight times as long
 * against the short one. The input is built before `baseline` and `run` are called, so its cost
 * stays out of both.
 */
import type { Bench } from '../../../scripts/bench-types';
import { createSseParser, readSse } from '../src/streams/sse';

/**
 * Characters of one to four bytes, so that small chunks also cut through the middle of a
 * character.
 */
const TEXT = 'часть ответа, some words of it, 返事 🎉';

const payloads = (count: number) =>
  Array.from({ length: count }, (_, seq) => JSON.stringify({ run_id: 'run_1234567890', seq, delta: TEXT }));

const frameOf = (json: string, seq: number) => `event: assistant.delta\nid: ${seq}\ndata: ${json}\n\n`;
const streamOf = (jsons: string[]) => jsons.map(frameOf).join('');

const bytesOf = (text: string) => new TextEncoder().encode(text);

function chunksOf(text: string, size: number): Uint8Array[] {
  const bytes = bytesOf(text);
  // The last chunk may be shorter: 25 bytes in tens give 10, 10 and 5.
  return Array.from({ length: Math.ceil(bytes.length / size) }, (_, chunk) =>
    bytes.subarray(chunk * size, (chunk + 1) * size),
  );
}

/** The platform's own streams stay out of the measurement. */
function responseOf(chunks: Uint8Array[]): Response {
  // An iterator's `next` gives the same `done` and `value` as a stream reader. Each response takes
  // a fresh iterator, so the same chunks serve many runs.
  const left = chunks.values();
  const reader = { read: async () => left.next(), cancel: async () => {}, releaseLock() {} };
  return { body: { getReader: () => reader } } as unknown as Response;
}

const parse = (json: string): unknown => JSON.parse(json);

/** What stays alive: with nothing of its kind left, a forced garbage collection undoes optimizations. */
const kept: { event?: unknown; parser: unknown } = { parser: createSseParser(() => {}) };

const read = (chunks: Uint8Array[]) =>
  readSse(responseOf(chunks), (event) => {
    parse(event.data);
    kept.event = event;
  });

/** Against the least that it takes: decoding as many bytes and parsing the JSON in them, whose places are known. */
function reading(name: string, eventsPerChunk: number): Bench {
  const jsons = payloads(2000);
  const stream = streamOf(jsons);
  // The average size of an event times the number wanted, so borders may fall anywhere within an
  // event.
  const chunks = chunksOf(stream, Math.floor((bytesOf(stream).length / jsons.length) * eventsPerChunk));
  // The number of events must divide evenly, as 2000 does by 100 and by 8; a remainder would be
  // left out of the baseline.
  const wholeEvents = Array.from({ length: jsons.length / eventsPerChunk }, (_, chunk) => {
    const from = chunk * eventsPerChunk;
    const frames = jsons.slice(from, from + eventsPerChunk).map((json, at) => frameOf(json, from + at));
    const text = frames.join('');
    const places = jsons.slice(from, from + eventsPerChunk).map((json) => {
      const start = text.indexOf(json);
      return [start, start + json.length] as const;
    });
    return { bytes: bytesOf(text), places };
  });
  return {
    name: `an event stream read in ${name}`,
    limit: 2,
    baseline() {
      const decoder = new TextDecoder();
      for (const { bytes, places } of wholeEvents) {
        const text = decoder.decode(bytes, { stream: true });
        for (const [start, end] of places) parse(text.slice(start, end));
      }
    },
    run: () => read(chunks),
  };
}

/** Eight times the stream may cost little more than eight times as much. */
function growth(name: string, stream: (size: number) => string, chunkSize: number): Bench {
  // A reader that searched its whole buffer again at each chunk would need about 64 times as long
  // for a single event of eight times the size.
  const short = chunksOf(stream(1), chunkSize);
  const long = chunksOf(stream(8), chunkSize);
  return {
    name: `a stream eight times as long, ${name}`,
    limit: 12,
    baseline: () => read(short),
    run: () => read(long),
  };
}

export const benches: Bench[] = [
  reading('large chunks', 100),
  reading('packets', 8),
  growth('cut into crumbs', (size) => streamOf(payloads(1000 * size)), 10),
  growth(
    'a single event in packets',
    (size) => streamOf([JSON.stringify('x'.repeat(1_000_000 * size))]),
    1400,
  ),
];
