import { expect, test } from 'vitest';
import { ManualClock } from '../testing/manual-clock';
import { ScreensApi, type ScreensTransport } from './screens-api';

const asked: string[] = [];
const transport: ScreensTransport = {
  get: async (path) => asked.push(path),
  stream: async (path) => {
    asked.push(path);
    return new Response(
      'event: frame\ndata: oops\n\nevent: frame\ndata: {"id":1}\n\nevent: view\ndata: {}\n\n',
    );
  },
  edgeUrl: () => '',
};

test('watching asks for eight devices at most, anew for every connection, and survives odd events', async () => {
  const clock = new ManualClock(0);
  const stop = new AbortController();
  const frames: unknown[] = [];
  const states: string[] = [];
  let devices = Array.from({ length: 10 }, (_, id) => `d,${id}`);
  const ended = new ScreensApi(transport).stream({
    signal: stop.signal,
    session: 'a b',
    devices: () => devices,
    onFrame: (frame) => frames.push(frame),
    onState: (state) => states.push(state),
    kicks: null,
    clock,
  });
  await clock.advance(100);
  devices = [];
  await clock.advance(600);
  stop.abort();
  await ended;
  const eight = Array.from({ length: 8 }, (_, id) => `d%2C${id}`).join(',');
  expect(asked).toEqual([
    `/u/ostrel-cloud/screens/stream?session=a%20b&devices=${eight}`,
    '/u/ostrel-cloud/screens/stream?session=a%20b',
  ]);
  expect(frames).toEqual([{ id: 1 }, { id: 1 }]);
  expect(states).toEqual(['connected', 'reconnecting', 'connected', 'reconnecting']);
});

test('steering needs a transport that can post', async () => {
  await expect(new ScreensApi(transport).takeover('d', true)).rejects.toThrow(
    'steering is not available here',
  );
});
