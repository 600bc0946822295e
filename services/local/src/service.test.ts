/*
 * Runs the whole local service on a free port and checks it from outside, over HTTP and WebSocket.
 * One service, one signed-in device and one access token are shared by all tests, so chats,
 * counters and the playing speed carry over from one to the next. The `control` client sets that
 * speed and orders faults such as a cut stream. A test that slows the service down has to put the
 * speed back to 1000 before it ends.
 */
import { createHash, randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { brotliCompressSync, gzipSync } from 'node:zlib';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { WebSocket } from 'ws';
import { type Control, controlOf } from './control-client';
import { SEEDED } from './seed';
import { startLocalService } from './start';

let web: string;
let service: Awaited<ReturnType<typeof startLocalService>>;
let control: Control;
let accessToken: string;

const device = {
  name: 'Test phone',
  platform: 'android',
  publicKey: randomBytes(32).toString('base64url'),
};

/**
 * Splits 'GET /v1/me' into method and path, and sends the shared token along. `headers` is spread
 * last, so a test can replace the authorization. Without a body nothing is sent, not even an empty
 * object.
 */
async function call(request: string, body?: unknown, headers: Record<string, string> = {}) {
  const [method, path] = request.split(' ');
  const authorization = `Bearer ${accessToken}`;
  return fetch(service.url + path, {
    method,
    headers: { authorization, ...headers },
    body: body === undefined ? undefined : JSON.stringify(body),
  });
}
const json = async (request: string, body?: unknown) => (await call(request, body)).json();

// The order counts: the web folder is filled before the service that serves it starts, and
// `control` needs the service's address. The login comes last and gives the token that `call`
// sends; the requests before it need none.
beforeAll(async () => {
  web = await mkdtemp(join(tmpdir(), 'ruvo-web-'));
  await writeFile(join(web, 'index.html'), '<html><head><title>Ruvo</title></head></html>');
  const script = join(web, 'app-0123456789abcdef0123456789abcdef.js');
  await writeFile(script, 'run();');
  // Compressed copies lie next to the script under the same name plus an ending, and a later test
  // expects the service to pick among them.
  await writeFile(`${script}.br`, brotliCompressSync('run();'));
  await writeFile(`${script}.gz`, gzipSync('run();'));
  service = await startLocalService({ port: 0, web, quiet: true });
  control = controlOf(service.url);
  await control.speed(1000);
  ({ accessToken } = await json('POST /v1/auth/login', { ...SEEDED, device }));
});
// The service stops before the folder it serves from is removed.
afterAll(async () => {
  await service.close();
  await rm(web, { recursive: true });
});

describe('a request that the real service would refuse', () => {
  const { email } = SEEDED;
  // Each row holds a request, its body, and the status and error code expected. All go out with a
  // valid token, so the refusals come from the route itself and not from a missing sign-in.
  it.each([
    ['POST /v1/auth/login', { email, password: 'wrong', device }, 401, 'unauthorized'],
    ['POST /v1/auth/login', { email: 'robin@', password: 'x', device }, 400, 'invalid'],
    ['POST /v1/auth/login', { ...SEEDED, device: { ...device, publicKey: 'short' } }, 400, 'invalid'],
    ['POST /v1/auth/login', { email: 'ada@company.example', password: 'x', device }, 403, 'sso_required'],
    ['POST /v1/auth/signup', { email, password: 'long enough', name: 'R', device }, 409, 'conflict'],
    ['POST /v1/auth/magic/verify', { email, code: '000000', device }, 401, 'unauthorized'],
    ['PATCH /v1/settings', { compactionLimit: 1 }, 400, 'invalid'],
    ['PATCH /v1/settings', { timeZone: 'Mars/Olympus' }, 400, 'invalid'],
    ['GET /u/api/sessions/none/messages', undefined, 404, 'not_found'],
    ['GET /v1/nothing/here', undefined, 404, 'not_found'],
  ])('%s %j', async (request, body, status, code) => {
    const response = await call(request, body);
    expect(response.status).toBe(status);
    expect(await response.json()).toMatchObject({ error: { code } });
  });

  it('limits how often a password is tried', async () => {
    // An address of its own, so that the failed tries don't use up those of the seeded account,
    // which are counted by email.
    const attempt = () => call('POST /v1/auth/login', { email: 'eve@example.com', password: 'x', device });
    const statuses = [];
    for (let i = 0; i < 6; i++) statuses.push((await attempt()).status);
    // Five tries are let through to the password check, and the sixth is stopped before it. The
    // email has no account, which shows that unknown addresses are counted too.
    expect(statuses).toEqual([401, 401, 401, 401, 401, 429]);
    // A missing header would become 0 here and fail the test.
    expect(Number((await attempt()).headers.get('retry-after'))).toBeGreaterThan(50);
  });
});

describe('messages', () => {
  const newChat = async () => (await json('POST /u/api/sessions', {})).session.id;
  // The key identifies the message, so sending the same key again stands for a client that repeats
  // itself.
  const send = (id: string, message: string, key: string) =>
    call(`POST /u/api/sessions/${id}/chat/stream`, { message }, { 'idempotency-key': key });

  it('are taken once, and recognized also while a run is going on', async () => {
    const id = await newChat();
    // At speed 1000 the first run could be over before the next two messages arrive, and then
    // neither would meet an active run.
    await control.speed(1);
    // `fetch` resolves once the headers are in, so the answer is still streaming while the other
    // messages are sent.
    const first = await send(id, 'A long answer, please', 'one');
    const again = await send(id, 'A long answer, please', 'one');
    const other = await send(id, 'Hello', 'two');
    // Both later messages get 409, and only the error code tells them apart: the repeated key is a
    // duplicate, the new key meets a busy chat.
    expect([first.status, again.status, other.status]).toEqual([200, 409, 409]);
    expect(await again.json()).toMatchObject({ error: { code: 'duplicate_message' } });
    const { activeRunId } = await json(`GET /u/ostrel-cloud/sessions/${id}/state`);
    expect(await other.json()).toMatchObject({
      error: { code: 'run_active', details: { run_id: activeRunId } },
    });
    // Only the last three, as the log may also hold messages of other tests.
    expect((await control.messages()).slice(-3).map(({ answer }) => answer)).toEqual([
      'accepted',
      'duplicate_message',
      'run_active',
    ]);
    // Stopping the run ends the first answer's stream; only then can `first.text()` below return.
    await call(`POST /u/v1/runs/${activeRunId}/stop`, {});
    expect(await first.text()).toContain('event: run.cancelled');
    await control.speed(1000);
  });

  it('are taken although the answer gets lost', async () => {
    const id = await newChat();
    // Cuts the answer before its first event. The headers still arrive, so `send` resolves and it
    // is reading the text that fails.
    await control.fault({ kind: 'cut', on: 'chat/stream', after: 0, how: 'torn' });
    await expect((await send(id, 'Hello', 'lost')).text()).rejects.toThrow();
    // The same key gets 409, which proves that the message was kept although its sender never saw
    // an answer.
    expect((await send(id, 'Hello', 'lost')).status).toBe(409);
  });
});

it('goes on with a command after the reply, until somebody stops it', async () => {
  const processes = async () => (await json('GET /u/ostrel-cloud/background')).processes;
  const { session } = await json('POST /u/api/sessions', {});
  await control.speed(100);
  // Reading the text to its end waits for the reply to finish, so the process found afterwards has
  // outlived it.
  await (await call(`POST /u/api/sessions/${session.id}/chat/stream`, { message: 'dev server' })).text();
  await control.speed(1000);
  const [process] = await processes();
  expect(process).toMatchObject({ command: expect.stringContaining('npm run dev'), sessionId: session.id });
  await call(`POST /u/ostrel-cloud/background/${process.id}/stop`);
  expect(await processes()).toEqual([]);
});

it('suggests something of its own once it has thought about it', async () => {
  const first = await json('GET /v1/starters?locale=en');
  expect(first).toMatchObject({ refreshing: true, starters: { length: 4 } });
  // The first request reports `refreshing`, and its starters are not yet the service's own. Asking
  // again until that turns false waits for the new ones.
  await expect.poll(async () => (await json('GET /v1/starters')).refreshing).toBe(false);
  const { starters } = await json('GET /v1/starters');
  expect(starters[0]).toMatchObject({ key: expect.stringMatching(/^m:/), action: 'send' });
});

describe('an event stream that a test cuts', () => {
  // Each row names the kind of cut, what the reader sees of it, and the events that come on top of
  // the first two.
  it.each([
    ['torn', 'broken', []],
    ['closed', 'ended', []],
    ['interrupted', 'ended', ['stream.interrupted']],
    ['silent', 'open', []],
  ] as const)('is %s after two events', async (how, fate, more) => {
    const [{ id }] = (await json('GET /v1/sessions')).sessions.slice(-1);
    // The session's id is part of the pattern, which keeps the fault off the streams of other
    // chats.
    await control.fault({ kind: 'cut', on: `${id}/stream`, after: 2, how });
    const { body } = await call(`GET /u/ostrel-cloud/sessions/${id}/stream?after=0`);
    // Collected outside `read`, so that the events which came before a break can still be checked.
    // `body.text()` would lose them when it rejects.
    let text = '';
    const read = async () => {
      for await (const chunk of body ?? []) text += new TextDecoder().decode(chunk);
    };
    // A silent stream neither ends nor fails. If nothing has happened after 300 ms, this promise
    // wins the race and the stream counts as open.
    const quiet = new Promise((resolve) => setTimeout(resolve, 300, 'open'));
    const ending = read().then(
      () => 'ended',
      () => 'broken',
    );
    expect(await Promise.race([ending, quiet])).toBe(fate);
    // A blank line closes each event, so the piece after the last one is empty or unfinished and
    // is dropped: 'a\n\nb\n\npar' gives 'a' and 'b'.
    const whole = text.split('\n\n').slice(0, -1);
    const types = whole.map((event) => /^event: (.+)$/m.exec(event)?.[1]);
    expect(types).toEqual(['run.started', 'reasoning.delta', ...more]);
  });
});

describe('the socket', () => {
  const open = async (token: string) => {
    // Turns `http` into `ws`, and passes the token as a subprotocol next to the word 'bearer'.
    const socket = new WebSocket(`${service.url.replace('http', 'ws')}/v1/connect`, ['bearer', token]);
    const frames: unknown[] = [];
    socket.on('message', (data) => frames.push(JSON.parse(String(data))));
    await once(socket, 'open');
    // Listening for the close starts here and not when a test awaits it, so a close that comes
    // early is not missed.
    return { socket, frames, closed: once(socket, 'close').then(([code]) => code) };
  };

  it.each([
    ['a ping', { ch: 'ping', kind: 'ping' }, undefined],
    ['a frame of no known kind', { ch: 'presence', kind: 'hidden' }, 1007],
    ['a token that is none', { ch: 'auth', kind: 'token', body: { token: 'not-a-token' } }, 4003],
  ])('answers %s', async (_, frame, code) => {
    const { socket, frames, closed } = await open(accessToken);
    socket.send(JSON.stringify(frame));
    // The row without a close code expects a pong on a socket that stays open; the others wait for
    // the service to close it.
    if (code) expect(await closed).toBe(code);
    else await expect.poll(() => frames.at(-1)).toEqual({ ch: 'pong', kind: 'pong' });
    socket.close();
  });

  it('refuses who is not signed in', async () => {
    expect(await (await open('nobody')).closed).toBe(4003);
  });
});

it.each([
  ['http://localhost:8081', true],
  ['http://192.168.1.5:8081', true],
  ['https://news.example', false],
])('lets a page of %s read its answers: %s', async (origin, may) => {
  const { headers } = await call('GET /v1/me', undefined, { origin });
  // A refused origin gets no such header at all, which reads as null.
  expect(headers.get('access-control-allow-origin')).toBe(may ? origin : null);
});

it.each([
  ['notes.html', 'text/html', 'attachment'],
  ['logo.svg', 'image/svg+xml', 'attachment'],
  ['notes.txt', 'text/plain, text/html', 'attachment'],
  ['notes.pdf', 'application/pdf', 'inline'],
])('a browser that opens a link to %s (%s) gets it as: %s', async (name, mime, how) => {
  // The content is the same in each row, so the outcome depends on name and type alone.
  // `URLSearchParams` escapes the comma and slashes of the types.
  const kept = await call(`POST /u/ostrel-cloud/files?${new URLSearchParams({ name, mime })}`, '<script>');
  const { url } = await json(`POST /u/ostrel-cloud/files/${(await kept.json()).id}/links`, {});
  // Plain `fetch` and not `call`: the link has to work without an authorization header, as it does
  // when a browser opens it.
  const { headers } = await fetch(url);
  expect(headers.get('content-disposition')).toMatch(new RegExp(`^${how}; `));
  expect(headers.get('x-content-type-options')).toBe('nosniff');
});

describe('the page', () => {
  const page = { accept: 'text/html' };

  it('knows its own address, whatever path is asked for', async () => {
    // The second path has no file behind it and must still bring the page.
    for (const path of ['/', '/session/new']) {
      const response = await call(`GET ${path}`, undefined, page);
      expect(await response.text()).toContain('<head><script>globalThis.ruvo={apiUrl:location.origin');
      expect(response.headers.get('cache-control')).toBe('no-cache');
    }
  });

  it('runs no script but its own, and stands in no other page', async () => {
    const response = await call('GET /', undefined, page);
    const [, script = ''] = /<script>(.*?)<\/script>/.exec(await response.text()) ?? [];
    // The browser hashes the exact text between the tags, so the test does the same with the
    // script it was sent. A single changed space would give another digest, and the script would
    // not run.
    const digest = createHash('sha256').update(script).digest('base64');
    const policy = response.headers.get('content-security-policy');
    expect(policy).toContain(`script-src 'self' 'wasm-unsafe-eval' 'sha256-${digest}';`);
    expect(policy).toContain("frame-ancestors 'none'");
    expect(response.headers.get('x-content-type-options')).toBe('nosniff');
  });

  it('comes with files that are kept for long and travel small', async () => {
    // With both on offer, `br` goes before `gzip`. A client that takes neither gets the plain
    // file, with no `content-encoding`.
    for (const [accepted, sent] of [
      ['gzip, deflate, br, zstd', 'br'],
      ['gzip', 'gzip'],
      ['identity', null],
    ] as const) {
      const headers = { 'accept-encoding': accepted };
      const response = await call('GET /app-0123456789abcdef0123456789abcdef.js', undefined, headers);
      expect(response.headers.get('cache-control')).toContain('immutable');
      expect(response.headers.get('content-encoding')).toBe(sent);
      // `fetch` unpacks the body itself, so the text is the same whichever copy was sent.
      expect(await response.text()).toBe('run();');
    }
  });

  it('does not stand in for a file that is missing', async () => {
    // A missing file must give 404, since the page sent in its place would be run as a script.
    expect((await call('GET /missing.js')).status).toBe(404);
  });
});
