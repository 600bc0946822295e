/*
 * Starts one real service and calls it over HTTP and WebSocket with chosen Host and Origin
 * headers, to pin down who gets 200 and who gets 403. The service is started once before the tests
 * and closed after them, so `port` and `end` are set by the time a test reads them. A row of the
 * table tries one service path and one control path with the same headers, because a page of the
 * network may use the first but not the second.
 */
import { once } from 'node:events';
import { type IncomingMessage, request } from 'node:http';
import { networkInterfaces } from 'node:os';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { WebSocket } from 'ws';
import { startLocalService } from './start';

let port: number;
let end: () => Promise<void>;
beforeAll(async () => {
  const service = await startLocalService({ port: 0, host: '0.0.0.0', quiet: true });
  port = Number(new URL(service.url).port);
  end = service.close;
});
afterAll(() => end());

/** Gives the status of the answer. `at`: by which of this machine's addresses it is called. */
async function call(path: string, headers: Record<string, string>, at = '127.0.0.1') {
  const [answer] = (await once(request({ host: at, port, path, headers }).end(), 'response')) as [
    IncomingMessage,
  ];
  // Only the status matters, but a body that nobody reads would hold up its connection.
  answer.resume();
  return answer.statusCode;
}

const SITE = { origin: 'https://news.example' };

it.each<[who: string, headers: Record<string, string>, service: number, control: number]>([
  ['this machine', {}, 200, 200],
  ['a page of this machine', { origin: 'http://localhost:8081' }, 200, 200],
  ['a page of the network', { origin: 'http://192.168.1.5:8081' }, 200, 403],
  ['another site', SITE, 403, 403],
  ['a site that says nothing of itself', { origin: 'null' }, 403, 403],
  ['a site whose name leads here', { host: 'news.example' }, 403, 403],
])('what %s may call', async (_, headers, service, control) => {
  expect([await call('/v1/config', headers), await call('/__control/log', headers)]).toEqual([
    service,
    control,
  ]);
});

it('opens no socket for another site', async () => {
  const socket = new WebSocket(`ws://127.0.0.1:${port}/v1/connect`, ['bearer', 'x'], { headers: SITE });
  const [error] = await once(socket, 'error');
  expect(String(error)).toContain('403');
});

/**
 * Undefined on a machine without an outside IPv4 address; the last test is then skipped.
 */
const inNetwork = Object.values(networkInterfaces())
  .flat()
  .find((address) => address?.family === 'IPv4' && !address.internal)?.address;

it.skipIf(!inNetwork)('serves a phone in the network, and lets nobody there control it', async () => {
  const page = { origin: `http://${inNetwork}:8081` };
  expect(await call('/v1/config', page, inNetwork)).toBe(200);
  // Whatever it says that it has called.
  expect(await call('/__control/log', { host: 'localhost' }, inNetwork)).toBe(403);
});
