import { ManualClock } from '@ruvo/client/testing/manual-clock';
import { expect, test, vi } from 'vitest';
import { createOnpHandler, type OnpHandlerOptions, type RunVerb } from './handler';
import { registerMessage } from './verbs';

/**
 * Stays pending for good, so only a time limit, a cancel or the end of the account can finish a
 * call that waits for it.
 */
const never = () => new Promise<never>(() => {});

/**
 * The options are spread last, so a test can override any default, such as the approval that says
 * yes.
 */
function phone(verbs: Record<string, RunVerb> = {}, options: Partial<OnpHandlerOptions> = {}) {
  const clock = new ManualClock();
  const sent: object[] = [];
  const handler = createOnpHandler({
    platform: 'android',
    verbs: new Map(Object.entries(verbs)),
    send: (message) => sent.push(message),
    approve: async () => true,
    clock,
    ...options,
  });
  // Calls share the id `c` unless `more` names another, and carry no JSON-RPC id. So each is
  // answered by a single `tool.result` message.
  const invoke = (tool: string, more?: object, account?: AbortSignal) =>
    handler.handle(
      { jsonrpc: '2.0', method: 'tool.invoke', params: { call_id: 'c', tool, ...more } },
      account,
    );
  const results = () => sent.map((message) => ('params' in message ? message.params : message));
  return { clock, handler, sent, invoke, results };
}

test('a phone offers what runs on it', () => {
  const { params } = registerMessage('d1', 'android', '0.1.0');
  expect(params).toMatchObject({ node_id: 'd1', workspaces: [], kind: 'phone' });
  expect(params.caps).toHaveLength(12);
  expect(registerMessage('d1', 'ios', '0.1.0').params.caps).toHaveLength(9);
});

test.each([
  ['phone.settings.security', 'forbidden: phone.settings.security is never allowed from the agent'],
  ['phone.wipe', 'unknown_tool: phone.wipe'],
  ['phone.device.info', 'not_implemented: phone.device.info'],
  ['', 'invalid: call_id and tool are required'],
])('%j is refused without asking', async (tool, error) => {
  // If the owner were asked, this would reject, the handler would take that for a no, and the
  // error would read `declined` instead of the expected one.
  const { invoke, results } = phone({}, { approve: async () => expect.fail('asked') });
  await invoke(tool);
  expect(results()).toEqual([{ call_id: 'c', ok: false, error, truncated: false }]);
});

test('what only Android has is refused elsewhere', async () => {
  const { invoke, results } = phone({}, { platform: 'ios' });
  await invoke('phone.notifications.list');
  expect(results()).toMatchObject([{ error: 'unsupported_on_ios: phone.notifications.list' }]);
});

test('a call that expects an answer gets its result twice, under its own id', async () => {
  const { handler, sent } = phone({ 'phone.clipboard.get': async () => ({ text: 'hi' }) });
  await handler.handle({
    jsonrpc: '2.0',
    id: 7,
    method: 'tool.invoke',
    params: { tool: 'phone.clipboard.get' },
  });
  // Without a `call_id`, the message's own id 7 serves as one, turned into text.
  const result = { call_id: '7', ok: true, result: { text: 'hi' }, truncated: false };
  expect(sent).toEqual([
    { jsonrpc: '2.0', method: 'tool.result', params: result },
    { jsonrpc: '2.0', id: 7, result },
  ]);
});

test('nothing reaches beyond the phone unless its owner agrees in time', async () => {
  const created: object[] = [];
  const create = { 'phone.calendar.create': async (args: object) => created.push(args) };
  const args = { title: 'Dentist', start: 'Monday' };
  const declined = { ok: false, error: 'declined: the user did not approve on the phone' };

  const late = phone(create, { approve: never });
  const call = late.invoke('phone.calendar.create', { args });
  // One millisecond short of the default 60,000 nothing may be sent yet. The next step reaches the
  // limit, which counts as a no.
  await late.clock.advance(59_999);
  expect(late.sent).toEqual([]);
  await late.clock.advance(1);
  await call;
  expect(late.results()).toMatchObject([declined]);

  // An approval that fails counts as a no, just like one that comes too late.
  const broken = phone(create, { approve: async () => Promise.reject(new Error('no screen')) });
  await broken.invoke('phone.calendar.create', { args });
  expect(broken.results()).toMatchObject([declined]);
  expect(created).toEqual([]);

  const agreed = phone(create, {
    // Agrees only if the preview reads exactly so. "Monday" isn't a date that can be parsed, so it
    // is shown as it came.
    approve: async ({ preview }) => preview === 'Add "Dentist" on Monday',
  });
  await agreed.invoke('phone.calendar.create', { args });
  expect(created).toEqual([args]);
});

test.each([
  ['2027-01-07T18:00:00.000Z', /^Thu, Jan 7(, 2027)?, \d+:00\s[AP]M$/],
  ['2027-01-10', /^Sun, Jan 10(, 2027)?, 12:00\sAM$/],
  ['next Friday', /^next Friday$/],
  [undefined, /^\?$/],
])('an event on %s is asked about by the phone’s own day and hour', async (start, shown) => {
  const approve = vi.fn(async () => true);
  await phone({ 'phone.calendar.create': async () => {} }, { approve }).invoke('phone.calendar.create', {
    args: { title: 'Dinner', start },
  });
  const [[{ preview }]] = approve.mock.calls as unknown as [[{ preview: string }]];
  // The hour of a full timestamp is left open, since it depends on the time zone of the machine. A
  // day alone must read as midnight there.
  expect(preview.replace('Add "Dinner" on ', '')).toMatch(shown);
});

test('a verb that takes too long, or is called off, goes no further', async () => {
  const asked: (() => void)[] = [];
  const { clock, handler, invoke, results } = phone({
    'phone.location.current': (_, proceed) => {
      // Kept so that the test can call `proceed` after its call has ended.
      asked.push(proceed);
      return never();
    },
  });
  // 2.5 seconds become 2500 ms: at 2499 the call still runs and may proceed, and one more ends it.
  const slow = invoke('phone.location.current', { timeout_s: 2.5 });
  await clock.advance(2499);
  expect(handler.inflightCount()).toBe(1);
  expect(asked[0]).not.toThrow();
  await clock.advance(1);
  await slow;
  // Zero isn't a valid limit, so the usual 30,000 ms apply. At 29,999 the call still runs, and it
  // is the cancel that ends it.
  const stopped = invoke('phone.location.current', { timeout_s: 0 });
  await clock.advance(29_999);
  void handler.handle({ jsonrpc: '2.0', method: 'tool.cancel', params: { call_id: 'c' } });
  await stopped;
  expect(results()).toMatchObject([{ error: 'timeout' }, { error: 'cancelled' }]);
  // The first reason sticks: a verb that wakes up later is still stopped, and with the reason its
  // call ended for.
  expect(asked[0]).toThrow('timeout');
  expect(asked[1]).toThrow('cancelled');
  expect(handler.inflightCount()).toBe(0);
});

test('time runs out while a dialog of the phone keeps the timers from telling', async () => {
  const created: string[] = [];
  const { clock, invoke, results } = phone(
    {
      'phone.calendar.create': async ({ title }, proceed) => {
        // Passes the whole run limit without the timer firing. `proceed` compares the clock itself
        // and throws before the event is created.
        clock.sleep(30_000);
        proceed();
        created.push(`${title}`);
      },
    },
    {
      approve: async ({ args }) => {
        // The owner says yes, but exactly at the limit of 60,000 ms, and an answer must come
        // before it.
        if (args.title === 'Late') clock.sleep(60_000);
        return true;
      },
    },
  );
  await invoke('phone.calendar.create', { args: { title: 'Dentist' } });
  await invoke('phone.calendar.create', { args: { title: 'Late' }, timeout_s: 60 });
  expect(results()).toMatchObject([
    { error: 'timeout' },
    { error: 'declined: the user did not approve on the phone' },
  ]);
  expect(created).toEqual([]);
});

test('a call that arrives again while it runs, runs once', async () => {
  let runs = 0;
  const { clock, invoke, sent } = phone({
    'phone.calendar.create': async () => {
      await new Promise<void>((done) => clock.after(10, done));
      return ++runs;
    },
  });
  // The second call finds the first one's promise under the same id and waits for it. The verb
  // runs once, yet each message gets its answer.
  const both = [invoke('phone.calendar.create'), invoke('phone.calendar.create')];
  await clock.advance(10);
  await Promise.all(both);
  expect([runs, sent.length]).toEqual([1, 2]);
});

test('nothing is answered or asked once the account has ended', async () => {
  const account = new AbortController();
  const approve = vi.fn(never);
  const verbs = { 'phone.clipboard.get': never, 'phone.calendar.create': never };
  const { invoke, sent, clock } = phone(verbs, { approve });
  const call = invoke('phone.clipboard.get', {}, account.signal);
  await clock.advance(1);
  account.abort();
  await call;
  // The account has ended before this call arrives, so it is dropped before anyone is asked. The
  // one above was already running and ends without an answer.
  await invoke('phone.calendar.create', {}, account.signal);
  expect(sent).toEqual([]);
  expect(approve).not.toHaveBeenCalled();
});

test('a result is cut to what the server takes', async () => {
  const results: unknown[] = [];
  const values = [['ab', 'cd', 'ef'], { a: 'b'.repeat(20) }, undefined, 'short', 1n];
  for (const value of values) {
    // With 12 characters, the list counts 2 for its brackets and 5 for each item with its comma:
    // 7, 12, then 17, so two items stay. The object is cut as text after 12 characters and is no
    // longer whole JSON. `1n` can't be written as JSON and becomes the text "1".
    const tools = phone({ 'phone.device.info': async () => value }, { maxResultBytes: 12 });
    await tools.invoke('phone.device.info');
    const { result, truncated } = tools.results()[0] as { result: unknown; truncated: boolean };
    results.push([result, truncated]);
  }
  expect(results).toEqual([
    [['ab', 'cd'], true],
    ['{"a":"bbbbbb', true],
    [null, false],
    ['short', false],
    ['1', false],
  ]);
});

test('other messages are answered as JSON-RPC asks', async () => {
  const { handler, sent } = phone();
  for (const message of [
    { jsonrpc: '2.0', id: 5, method: 'node.ping' },
    { jsonrpc: '2.0', id: 6, method: 'node.heartbeat' },
    { jsonrpc: '2.0', method: 'node.heartbeat' },
    { jsonrpc: '2.0', id: 1, result: {} },
    { jsonrpc: '1.0', id: 5, method: 'node.ping' },
    null,
  ]) {
    await handler.handle(message);
  }
  // Only the two requests with an id and a method get answers. An unknown method without an id, a
  // response, another protocol version and `null` are passed over in silence.
  expect(sent).toEqual([
    { jsonrpc: '2.0', id: 5, result: { ok: true } },
    { jsonrpc: '2.0', id: 6, error: { code: -32601, message: 'Method not found: node.heartbeat' } },
  ]);
});
