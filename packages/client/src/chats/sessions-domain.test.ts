/*
 * Checks SessionsDomain from the outside: a test names the answers of the servers, calls the
 * client, and looks at the result or at the requests that went out. clientWith builds a new client
 * for this over a scripted fetch, so caches and background ids don't leak from one client to the
 * next. A request without a scripted answer gets a 500 with the code `down`, which is how the
 * tests play a server that fails. A test that leaves an address out therefore does so on purpose.
 */
import { describe, expect, test, vi } from 'vitest';
import { type Call, refusal, reply, scriptedFetch } from '../testing/scripted-fetch';
import { API, EDGE, testOptions } from '../testing/test-client';
import type { SessionRow } from './session-rows';
import { snippetParts } from './session-search';
import { SessionsDomain } from './sessions-domain';

/** Answers by the beginning of the address, method first where it matters; everything else is refused. */
function clientWith(answers: Record<string, unknown>) {
  // The keys are looked up anew at each request, so a test may add an answer after the client
  // exists.
  const { http, calls, lines } = scriptedFetch(({ method, url }: Call) => {
    // A key matches anywhere in "METHOD url", and with several matches the one listed first wins.
    const known = Object.keys(answers).find((start) => `${method} ${url}`.includes(start));
    // This asks whether a key matched, not whether it has a value: `{ '/approval': undefined }` is
    // answered with an empty reply, not refused.
    const answer = known === undefined ? refusal(500, 'down') : answers[known];
    // The body of a Response can be read only once, so each request gets a clone; one refusal can
    // then serve three calls.
    return answer instanceof Response ? answer.clone() : reply(answer);
  });
  return { client: new SessionsDomain(testOptions({ fetch: http })), calls, lines };
}

const titles = (rows: SessionRow[]) => rows.map(({ id, title }) => `${id}:${title}`);

describe('the chat list', () => {
  const instance = {
    sessions: [
      { id: 'a', title: 'Mine', last_active: 1_900_000_100, preview: 'Hi' },
      { id: 'b', title: '', last_active: 1_900_000_300 },
    ],
  };
  // Times here are in milliseconds, those of the instance in seconds. The row without an id and
  // the 5 among the background ids must both be dropped.
  const control = {
    sessions: [
      { id: 'b', title: 'Theirs', runState: 'running', lastActive: 1_900_000_200_000 },
      { id: 'c', title: 'Apart', lastActive: 1_900_000_300_000 },
      { title: 'no id' },
    ],
    background: ['a', 5],
  };

  test('is made of what both servers know, latest first', async () => {
    const { client } = clientWith({ '/u/api/sessions': instance, '/v1/sessions': control });
    const rows = await client.sessions();
    // The instance's empty title gives way to "Theirs". In seconds, b (from the instance) and c
    // are both at 1_900_000_300, and a at 1_900_000_100 comes last.
    expect(titles(rows)).toEqual(['b:Theirs', 'c:Apart', 'a:Mine']);
    expect(rows[0]).toMatchObject({ run_state: 'running', last_active: 1_900_000_300 });
    expect(rows[2]).toMatchObject({ preview: 'Hi', background: true });
  });

  // The known rows take the place of the list that failed. With only the instance, b has an empty
  // title and gets "Known", while a keeps "Mine". With only the account service, the known rows
  // stand on the instance's side, so their titles win over "Theirs" and "Apart".
  test.each([
    ['the instance', { '/u/api/sessions': instance }, ['b:Known', 'a:Mine', 'c:Known']],
    ['the account service', { '/v1/sessions': control }, ['c:Known', 'b:Known', 'a:Known']],
  ])('needs only %s, and loses nothing that was known', async (_, answers, rows) => {
    const known = ['a', 'b', 'c'].map((id) => ({ id, title: 'Known' }));
    const missed = vi.fn();
    expect(titles(await clientWith(answers).client.sessions(50, known, missed))).toEqual(rows);
    // Also proves that `missed` is called exactly once, since the arrays must have the same
    // length.
    expect(missed.mock.calls).toMatchObject([[{ code: 'down' }]]);
  });

  // In the second case the account service does answer, but without a list, and that counts as a
  // failure too. The error thrown is the instance's, as it comes first.
  test.each([{}, { '/v1/sessions': {} }])(
    'is not there without any server that tells of it',
    async (answers) => {
      await expect(clientWith(answers).client.sessions()).rejects.toMatchObject({ code: 'down' });
    },
  );

  test('asks the account service within its limits', async () => {
    const { client, lines } = clientWith({ '/v1/sessions': control });
    // Limits are clamped to 1 to 500: 0 becomes 1 and 900 becomes 500.
    await client.controlSessions(0);
    await client.controlSessions(900, 'd/1', 'w 1');
    expect(lines()).toEqual([
      `GET ${API}/v1/sessions?limit=1`,
      `GET ${API}/v1/sessions?limit=500&device=d%2F1&workspace=w%201`,
    ]);
  });
});

test('a search gives what can be opened, without the marks of the protocol', async () => {
  const marker = '[OUT-OF-BAND USER MESSAGE]';
  const results = [
    {
      session_id: 'a',
      title: marker,
      snippet: `${marker} found`,
      role: 'tool',
      last_active: '2030-01-01T00:00:00Z',
    },
    { title: 'nowhere' },
  ];
  // The key holds the encoded query and the default limit, so a request built differently would be
  // refused.
  const { client } = clientWith({ '/search?q=a%20b&limit=20': { results } });
  // A title that is nothing but a marker becomes null, not an empty string, and a role other than
  // user or assistant becomes null.
  expect(await client.searchSessions('a b')).toEqual([
    { sessionId: 'a', title: null, snippet: 'found', role: null, lastActive: 1_893_456_000 },
  ]);
  // Splitting gives "", "b" and " c ", and odd positions are hits. Empty pieces may go only after
  // the positions are taken, or "b" would move to 0 and lose its mark.
  expect(snippetParts('>>>b<<<  c\n')).toEqual([
    { text: 'b', hit: true },
    { text: ' c ', hit: false },
  ]);
});

describe('a page of messages', () => {
  // The role is needed, because rows without one are dropped as unreadable.
  const rows = (count: number) => Array.from({ length: count }, (_, id) => ({ id, role: 'tool' }));

  // A total decides before a limit does: 60 + 40 reaches 100, 60 + 39 doesn't. Without a total, a
  // page as long as its limit suggests more.
  test.each<[what: string, answer: unknown, more: boolean]>([
    ['a bare list', rows(3), false],
    ['the last of a known total', { data: rows(40), pagination: { total: 100, offset: 60 } }, false],
    ['one of a known total', { messages: rows(39), pagination: { total: 100, offset: 60 } }, true],
    ['a full page', { items: rows(30), pagination: { limit: 30 } }, true],
  ])('knows whether there is more after %s', async (_, answer, more) => {
    const page = await clientWith({ '/messages': answer }).client.messagesPage('a');
    expect(page.more).toBe(more);
    expect(page.rows.length).toBeGreaterThan(0);
  });

  test('leaves out what nobody can read', async () => {
    // The two unreadable entries still count towards the position: 60 + 40 is the end. Counting
    // only the 38 readable rows would give 98 and promise a page that isn't there.
    const answer = { data: [...rows(38), null, 'row'], pagination: { total: 100, offset: 60 } };
    const page = await clientWith({ '/messages': answer }).client.messagesPage('a');
    expect([page.rows.length, page.more]).toEqual([38, false]);
  });

  // Each case is wrapped in a list because test.each spreads lists into arguments. The last is a
  // list in which no row is readable; an empty list, by contrast, is a valid answer.
  test.each([[{}], [null], [{ data: null }], [[null, 3, {}]]])(
    'is none when the answer is %j',
    async (answer) => {
      const { client } = clientWith({ '/messages': answer });
      await expect(client.messages('a')).rejects.toMatchObject({ status: 502 });
    },
  );

  test('asks for the latest rows only with a limit', async () => {
    const { client, lines } = clientWith({ '/messages': [] });
    // An offset of 0 is left out of the address.
    await client.messagesPage('a/b', { limit: 30, offset: 0 });
    await client.messagesPage('a', { offset: 60 });
    const start = `GET ${EDGE}/u/api/sessions`;
    expect(lines()).toEqual([
      `${start}/a%2Fb/messages?inline_images=false&include_compacted=true&limit=30&order=latest`,
      `${start}/a/messages?inline_images=false&include_compacted=true&offset=60`,
    ]);
  });

  test('is refused when it is the history of a helper', async () => {
    const page = { session_id: 'other', data: rows(1) };
    const helper = clientWith({ '/messages': page, '/sessions/other': { session: { source: 'subagent' } } });
    await expect(helper.client.messagesPage('a')).rejects.toMatchObject({ code: 'history_redirected' });
    await expect(helper.client.messages('a')).rejects.toMatchObject({ status: 409 });
    // Two loads, but one lookup of the other chat: what was learned about it is remembered by its
    // id.
    expect(helper.lines().filter((line) => line.endsWith('/other'))).toHaveLength(1);
    // Here the lookup itself fails. The chat then counts as no helper's, and its messages are
    // shown.
    const unknown = clientWith({ '/messages': page });
    expect(await unknown.client.messages('a')).toHaveLength(1);
  });
});

test('a history is there when its messages are', async () => {
  const { client } = clientWith({ '/messages': [{ id: 1, role: 'user' }] });
  // toEqual ignores keys that are undefined, so `approvals` may be missing here though the history
  // carries it.
  expect(await client.history('a', { changes: true })).toEqual({
    messages: [{ id: 1, role: 'user' }],
    runs: [],
    lacksRuns: true,
    changes: [],
    more: false,
  });
  // Some servers keep no record of them.
  const unrecorded = clientWith({ '/messages': [], '/runs': refusal(404, 'not_found') });
  // A 404 won't pass with time, unlike the 500 above, so the runs are simply empty and nothing is
  // reported as lacking.
  expect(await unrecorded.client.history('a')).not.toHaveProperty('lacksRuns');
  await expect(clientWith({ '/runs': { runs: [] } }).client.history('a')).rejects.toMatchObject({
    code: 'down',
  });
});

test('a whole tool output is fetched once, and anew after a failure', async () => {
  const answers: Record<string, unknown> = {};
  const { client, calls } = clientWith(answers);
  const output = { sessionId: 'a', messageId: '1' };
  await expect(client.toolOutput(output)).rejects.toMatchObject({ code: 'down' });
  answers['/tool-output/1'] = { content: '{"ok":true}' };
  // Both calls share one promise, hence the same object. The failed attempt was forgotten before,
  // so this makes two requests in total.
  const [first, second] = await Promise.all([client.toolOutput(output), client.toolOutput(output)]);
  expect(first).toMatchObject({ ok: true });
  expect(second).toBe(first);
  expect(calls).toHaveLength(2);
});

describe('a run', () => {
  test.each<[status: number, code: string, stopped: unknown, steered: unknown, interrupted: unknown]>([
    [409, 'conflict', false, false, false],
    [404, 'not_found', 'not_found', false, null],
    [404, 'run_not_active', 'run_not_active', false, 'run_not_active'],
    [405, 'run_not_active', 'run_not_active', 'run_not_active', null],
    [500, 'down', 'down', 'down', 'down'],
  ])(
    'that refuses with %i %s was stopped: %s, steered: %s, interrupted: %s',
    async (status, code, ...expected) => {
      const { client } = clientWith({ '/v1/runs/': refusal(status, code) });
      const outcomes = [client.stopRun('r'), client.steerRun('r', 'x'), client.interruptRun('r')];
      // A rejected call shows up as its error code; false and null in the table are what a call
      // resolved with.
      const failed = (error: { code: string }) => error.code;
      expect(await Promise.all(outcomes.map((outcome) => outcome.catch(failed)))).toEqual(expected);
    },
  );

  test('gets the answer to its approval with everything that belongs to the request', async () => {
    const { client, calls } = clientWith({ '/approval': undefined });
    // The reason is cut to 2000 characters. Without a request id, as in the next call, generation
    // and reason are left out as well.
    await client.answerApproval('r', 'deny', 'q', 3, 'x'.repeat(3000));
    await client.answerApproval('r', 'once', null, 3, 'because');
    expect(calls.map(({ json }) => json)).toEqual([
      { choice: 'deny', request_id: 'q', execution_generation: 3, reason: 'x'.repeat(2000) },
      { choice: 'once' },
    ]);
  });

  test('tells who answered its approval before', async () => {
    const error = { code: 'already_answered', message: '', details: { choice: 'deny' } };
    const { client } = clientWith({ '/approval': reply({ error }, 409) });
    expect(await client.answerApproval('r', 'once', 'q')).toEqual({
      ok: false,
      answered: { choice: 'deny' },
    });
    // The same refusal through the call that gives only a boolean.
    expect(await client.respondApproval('r', 'once', 'q')).toBe(false);
    await expect(clientWith({}).client.answerApproval('r', 'once', 'q')).rejects.toMatchObject({
      status: 500,
    });
  });

  test('is undone with a result, whatever happens', async () => {
    const { client } = clientWith({ '/undo': { undone: ['c1'], files: ['a.txt'] } });
    expect(await client.undoChange('a', 'c1')).toEqual({ ok: true, ids: ['c1'], files: ['a.txt'] });
    // Nothing answers the redo, yet the promise resolves with a failure instead of rejecting.
    expect(await client.redoChange('a', 'c1')).toMatchObject({ ok: false, code: 'error' });
  });
});

test('an answer without a body lists nothing', async () => {
  // This key matches by the scheme alone, so it stands for every https address.
  const { client } = clientWith({ 'https://': undefined });
  const answers = [client.workspaceBriefVersions('w'), client.workspaceSuggestions()];
  expect(await Promise.all(answers)).toEqual([[], []]);
  expect(await client.reauthRecent()).toBe(false);
});

test('bodies hold what was given, and no more', async () => {
  const { client, calls } = clientWith({ 'https://': { devices: [] } });
  // The undefined `default` disappears in JSON, which leaves an empty body; an explicit false is
  // sent.
  await client.connectSessionDevice('a', 'd');
  await client.connectSessionDevice('a', 'd', { default: false });
  await client.holdAnswerTimer('a', []);
  await client.branchSession('a', 'm', 'Again');
  await client.branchSession('a', 'm', { through: true });
  await client.createSession('');
  await client.resetMemory('memory');
  expect(calls.map(({ json }) => json)).toEqual([
    {},
    { default: false },
    { hold: true },
    { message_id: 'm', title: 'Again' },
    { message_id: 'm', through: true },
    {},
    { scope: 'memory', confirm: 'RESET' },
  ]);
});
