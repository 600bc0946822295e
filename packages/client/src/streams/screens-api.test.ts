import { beforeAll, expect, test } from 'vitest';
import { ManualClock } from '../testing/manual-clock';
import { ScreensApi, type ScreensTransport } from './screens-api';

const VIEW = { version: 1, seq: 1, devices: [] };
const FRAME = {
  ...{ deviceId: 'd', id: 1, at: 0, w: 1, h: 1, screenW: 1, screenH: 1 },
  ...{ data: '', cursor: null, agentCursor: null },
};
const SENT = [
  ['frame', 'oops'],
  ['frame', '{"id":1}'],
  ['frame', JSON.stringify(FRAME)],
  ['view', '{}'],
  ['view', JSON.stringify(VIEW)],
];

const asked: string[] = [];
let view: unknown = VIEW;
const transport: ScreensTransport = {
  get: async () => view,
  stream: async (path) => {
    asked.push(path);
    return new Response(SENT.map(([event, data]) => `event: ${event}\ndata: ${data}\n\n`).join(''));
  },
  edgeUrl: () => '',
};

beforeAll(() => import('./watch-screens'));

test('watching asks for eight devices at most, anew for every connection, and survives odd events', async () => {
  const clock = new ManualClock(0);
  const stop = new AbortController();
  const seen: unknown[] = [];
  const states: string[] = [];
  let devices = Array.from({ length: 10 }, (_, id) => `d,${id}`);
  const ended = new ScreensApi(transport).stream({
    signal: stop.signal,
    session: 'a b',
    devices: () => devices,
    onFrame: (frame) => seen.push(frame),
    onView: (view) => seen.push(view),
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
  expect(seen).toEqual([FRAME, VIEW, FRAME, VIEW]);
  expect(states).toEqual(['connected', 'reconnecting', 'connected', 'reconnecting']);
});

test('a view that makes no sense is refused', async () => {
  const screens = new ScreensApi(transport);
  expect(await screens.view()).toEqual(VIEW);
  view = { ...VIEW, version: 2 };
  await expect(screens.view()).rejects.toThrow();
});

test('steering needs a transport that can post', async () => {
  await expect(new ScreensApi(transport).takeover('d', true)).rejects.toThrow(
    'steering is not available here',
  );
});
