import { describe, expect, test } from 'vitest';
import { createSseParser, readSse, type SseEvent } from './sse';

const message = (data: string) => ({ event: 'message', data });

const STREAMS: [what: string, text: string, events: SseEvent[]][] = [
  ['joins data lines', 'data: a\ndata:b\n\n', [message('a\nb')]],
  ['takes either line break', 'event: x\r\ndata: a\r\n\r\n', [{ event: 'x', data: 'a' }]],
  ['leaves a lone carriage return in its line', 'data: a\rb\n\n', [message('a\rb')]],
  ['drops one space after the colon', 'data:  a: b\n\n', [message(' a: b')]],
  ['takes lines without a value', 'event\ndata\nid\n\n', [{ event: '', data: '', id: '' }]],
  [
    'forgets id and type after each event',
    'event: x\nid: 7\ndata: a\n\ndata: b\n\n',
    [{ event: 'x', data: 'a', id: '7' }, message('b')],
  ],
  ['ignores comments and unknown fields', ': hi\nretry: 5\nevent: x\n\n: only\ndata: a\n\n', [message('a')]],
  ['drops an event that never ended', 'data: a\n\ndata: b\n', [message('a')]],
  ['finds colons only in their own line', 'data\ndata\n\ndata: é🎉\n\n', [message('\n'), message('é🎉')]],
];

const bytes = new TextEncoder();

/** A body that arrives in chunks of so many bytes. */
const response = (text: string, size: number) => {
  const all = bytes.encode(text);
  const body = new ReadableStream({
    start(controller) {
      for (let at = 0; at < all.length; at += size) controller.enqueue(all.subarray(at, at + size));
      controller.close();
    },
  });
  return new Response(body);
};

describe('the parser', () => {
  test.each(STREAMS)('%s, however the text is cut', async (_, text, events) => {
    for (const size of [1, 2, 3, 5, 1000]) {
      const read: SseEvent[] = [];
      await readSse(response(text, size), (event) => read.push(event));
      expect(read, `chunks of ${size}`).toEqual(events);
    }
  });

  test('starts afresh after its end', () => {
    const read: SseEvent[] = [];
    const parser = createSseParser((event) => read.push(event));
    parser.push('event: x\nid: 1\ndata: lost');
    parser.end();
    parser.push('data: a\n\n');
    expect(read).toEqual([message('a')]);
  });
});

describe('reading a response', () => {
  test('hears of chunks before they are parsed, comments included', async () => {
    const heard: string[] = [];
    const hear = () => void heard.push('chunk');
    await readSse(response(': hello\n\ndata: a\n\n', 9), ({ data }) => heard.push(data), undefined, hear);
    expect(heard).toEqual(['chunk', 'chunk', 'a']);
  });

  test('takes a body in one piece where it can not be read in chunks', async () => {
    const whole = { body: null, text: async () => 'data: a\n\ndata: b\n\n' } as Response;
    const heard: string[] = [];
    await readSse(
      whole,
      ({ data }) => heard.push(data),
      undefined,
      () => void heard.push('chunk'),
    );
    expect(heard).toEqual(['a', 'b', 'chunk']);
  });

  /** A body that stays open, and what became of it. */
  const open = (text: string) => {
    let cancelled = false;
    const body = new ReadableStream({
      start: (controller) => controller.enqueue(bytes.encode(text)),
      cancel: () => void (cancelled = true),
    });
    return { response: new Response(body), isCancelled: () => cancelled };
  };

  test('ends quietly when the signal aborts', async () => {
    const abort = new AbortController();
    const { response, isCancelled } = open('data: a\n\n');
    await readSse(response, () => void setTimeout(() => abort.abort()), abort.signal);
    expect(isCancelled()).toBe(true);
  });

  test('hands over nothing more once its caller has stopped it', async () => {
    const abort = new AbortController();
    const heard: string[] = [];
    const { response } = open('data: a\n\ndata: b\n\n');
    await readSse(
      response,
      ({ data }) => {
        heard.push(data);
        abort.abort();
      },
      abort.signal,
    );
    expect(heard).toEqual(['a']);
  });

  test('fails with the handler, and lets go of the connection', async () => {
    const { response, isCancelled } = open('data: a\n\n');
    const failing = readSse(response, () => {
      throw new Error('no');
    });
    await expect(failing).rejects.toThrow('no');
    expect(isCancelled()).toBe(true);
  });
});
