/*
 * Drives the realtime connection with fake sockets, a scripted network and a clock that the tests
 * move, then looks at the store and at the paths that were asked for. News comes in two ways:
 * `event` hands a frame straight to `onFrame`, while `lastSocket().says` sends it through the
 * connection, as the tests about opening, losing and resuming need. Each test begins with a new
 * sign-in whose first loads have had a second to finish, and with `asked` emptied.
 */
import '#/state/testing/mock-phone';
import type { User } from '@ruvo/client/account/account-types';
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { type FakeSocket, fakeSockets } from '@ruvo/client/testing/fake-socket';
import { reply } from '@ruvo/client/testing/scripted-fetch';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { beforeEach, expect, test, vi } from 'vitest';
import { endAccount } from '#/state/account/account-signal';
import { getState, resetState, setState } from '#/state/account/account-store';
import { phoneTools } from '#/state/account/phone-approvals';
import { onNeedsYouSettled } from '#/state/chats/needs-you-settled';
import { reseedAsks } from '#/state/chats/open-asks';
import { clearViewingSession, setViewingSession } from '#/state/chats/viewing-session';
import { setOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { onAccountEvent, onResync } from '#/state/registries';
import { liveOn, setForeground } from '#/state/testing/phone';
import { afterSignIn } from './boot';
import { onFrame } from './realtime';

const asked: string[] = [];
const network = new UnluckyNetwork(1, false, (url) => {
  asked.push(new URL(url).pathname);
  return reply({});
});
liveOn(network);
const { clock } = network;
const { sockets, Socket } = fakeSockets();
vi.stubGlobal('WebSocket', Socket);

const event = (kind: string, body?: unknown) => onFrame({ ch: 'events', kind, body });
const row = (id: string, last_active: number, more = {}): SessionRow => ({
  id,
  title: id,
  last_active,
  ...more,
});
const ids = () => getState().sessions.map(({ id }) => id);

// Ending the account comes first, since its abort signal stops the connection of the test before;
// `startRealtime` does nothing while one exists. The rows are set only after the clock has moved,
// or the answers of the first loads could replace them.
beforeEach(async () => {
  endAccount();
  resetState(null);
  ostrel.tokens = {
    accessToken: 'a',
    refreshToken: 'r',
    deviceId: 'device',
    expiresAt: Number.MAX_SAFE_INTEGER,
  };
  afterSignIn();
  await clock.advance(1000);
  setState({ sessions: [row('a', 30), row('b', 20), row('c', 10)], payments: [] });
  asked.length = 0;
});

/**
 * Every reconnect makes another socket, so this must be called anew after `ends` instead of
 * keeping its result.
 */
const lastSocket = () => sockets.at(-1) as FakeSocket;

test('an activity moves its chat and leaves every other row the same object', () => {
  const [a, b] = getState().sessions;
  event('session.activity', { sessionId: 'c', runId: 'r', runState: 'running', lastSeq: 1, lastActive: 0 });
  expect(ids()).toEqual(['c', 'a', 'b']);
  // `toBe` is the point here: a copy with equal values would fail. The changed row is merged, so
  // it keeps the title that the event doesn't mention.
  expect(getState().sessions[1]).toBe(a);
  expect(getState().sessions[2]).toBe(b);
  expect(getState().sessions[0]).toMatchObject({ run_state: 'running', run_id: 'r', title: 'c' });
});

test('an unknown chat joins the list, which is then read once; a helper’s chat stays out of sight', async () => {
  const activity = { runId: null, runState: 'completed', lastSeq: 0, lastActive: 15 };
  event('session.activity', { ...activity, sessionId: 'new' });
  event('session.activity', { ...activity, sessionId: 'helper', title: 'subagent: look' });
  // With `lastActive` 15 the new chat lands between `b` at 20 and `c` at 10. The helper's chat is
  // known by its title.
  expect(ids()).toEqual(['a', 'b', 'new', 'c']);
  // The reading is put off, so nothing is asked after 399 ms. Afterwards each of the two lists has
  // been read once, although two events came.
  await clock.advance(399);
  expect(asked).toEqual([]);
  await clock.advance(1000);
  const lists = asked.filter((path) => path.endsWith('/sessions'));
  expect(lists.sort()).toEqual(['/u/api/sessions', '/v1/sessions']);
});

// Each case gives the events and then the sorted paths they lead to. `constructor` is a name that
// every plain object inherits, so looking up a handler by kind must not mistake it for a known
// one.
test.each<[string, [string, unknown?][], string[]]>([
  ['a payment without its record', [['payment'], ['mandate', {}]], ['/v1/payments']],
  [
    'a payment after a credential request',
    [['credential_request'], ['payment']],
    ['/v1/credential-requests', '/v1/payments', '/v1/payments'],
  ],
  ['a connection', [['connection', { id: 'mail' }]], ['/v1/coding/engine', '/v1/connections']],
  ['a computer’s question', [['node_approval']], ['/u/ostrel-cloud/node-approvals']],
  ['a kind that nobody knows', [['constructor'], ['capture']], []],
])('%s reloads what may have changed', async (_case, events, paths) => {
  for (const [kind, body] of events) event(kind, body);
  await clock.advance(3000);
  // Repeats count in this comparison: two payment events without a record share one load, while
  // the second case expects `/v1/payments` twice.
  expect(asked.sort()).toEqual(paths);
});

test('a whole payment needs no reload', async () => {
  const payment = {
    id: 'p',
    status: 'proposed',
    amountMinor: 5,
    createdAt: '',
    updatedAt: '2030-01-01T00:00:00Z',
  };
  event('payment', payment);
  // This one is a year older by `updatedAt`, so it must not replace the newer record, and the
  // status stays `proposed`.
  event('payment', { ...payment, status: 'declined', updatedAt: '2029-01-01T00:00:00Z' });
  await clock.advance(1000);
  expect(getState().payments).toEqual([payment]);
  expect(asked).toEqual([]);
});

test('news for open chats carries a number of its own', () => {
  event('session.steered', { sessionId: 'a', runId: 'r', text: 'Stop' });
  event('session.approval_mode', { sessionId: 'a' });
  event('session.deleted', { sessionId: 'b' });
  const { steered, approvalModeChanged, deletedElsewhere } = getState();
  // Both kinds of news draw on one counter: if the steering got 1, the change of mode right after
  // it gets 2.
  expect(approvalModeChanged?.n).toBe((steered?.n ?? 0) + 1);
  expect([...deletedElsewhere.keys()]).toEqual(['b']);
  expect(ids()).toEqual(['a', 'c']);
});

test('a question that a helper asks while the open ones load stays open', async () => {
  const ask = { request_id: 'q', session_id: 'a' };
  const asked = { ...ask, kind: 'question', swarm_run_id: 'r', member_id: 'm' };
  // The first load answers with an empty list although `q` was asked while it ran, and any further
  // load would list it. Taking the empty answer at its word would close a question that still
  // waits.
  const asks = vi
    .spyOn(ostrel.swarm, 'asks')
    .mockResolvedValue({ asks: [ask] })
    .mockImplementationOnce(async () => {
      event('swarm.ask', { sessionId: 'a', ask: asked });
      return { asks: [] };
    });
  void reseedAsks();
  await clock.advance(1000);
  expect(getState().asks.get('a')).toEqual(new Set(['q']));
  // Without this, later tests would get the faked asks instead of the scripted network.
  asks.mockRestore();
});

test.each([
  ['session.activity', { runState: 'completed' }, 1],
  ['session.activity', { runState: 'waiting_for_approval' }, 0],
  ['session.activity', null, 0],
  ['swarm.ask.done', {}, 1],
  ['node_approval', undefined, 1],
  ['payment', {}, 0],
])('%s with %o may settle what needed the user: %i', (kind, body, times) => {
  const heard = vi.fn();
  const end = onNeedsYouSettled(heard);
  event(kind, body);
  // No time passes before this, so the signal has to come synchronously. The same event is sent
  // again afterwards, so a count of 1 also shows that a listener that has ended hears nothing.
  end();
  event(kind, body);
  expect(heard).toHaveBeenCalledTimes(times);
});

test('a computer’s presence that is no news changes nothing', () => {
  const before = getState();
  event('device.presence', { deviceId: 'mac', online: true, at: '' });
  // The state object itself is compared, so even writing equal values into a new one would fail.
  expect(getState()).toBe(before);
});

test('each socket learns what the phone shows and which tools it has', async () => {
  const handle = vi.fn();
  phoneTools.fill({ handle, registration: (id) => ({ method: 'node.register', id }) });
  setViewingSession('a');
  lastSocket().opens();
  const hello = { ch: 'presence', kind: 'foreground', body: { foreground: true, viewing: 'a' } };
  const tools = { ch: 'hands', kind: 'rpc', body: { method: 'node.register', id: 'device' } };
  // Opening sends presence first and the tools second, and the tools go out only because the slot
  // is filled and the phone has a device id.
  expect(lastSocket().received.slice(-2)).toEqual([hello, tools]);

  setForeground(false);
  // In the background nothing counts as viewed, though chat `a` is still set. It is cleared before
  // the return, so `viewing` stays null then.
  expect(lastSocket().received.at(-1)).toMatchObject({ body: { foreground: false, viewing: null } });
  clearViewingSession('another');
  clearViewingSession('a');
  setForeground(true);
  expect(lastSocket().received.at(-1)).toMatchObject({ body: { foreground: true, viewing: null } });
  lastSocket().says({ ch: 'hands', kind: 'rpc', body: { method: 'tool.invoke' } });
  expect(handle).toHaveBeenCalledWith({ method: 'tool.invoke' });
});

test('with the network back, nobody waits for the next try', async () => {
  // Lost tries lengthen the wait up to about half a minute, so each round gives the next socket 30
  // seconds to appear.
  for (let lost = 0; lost < 8; lost++) {
    lastSocket().ends();
    await clock.advance(30_000);
  }
  lastSocket().ends();
  setOnline(false);
  const before = sockets.length;
  setOnline(true);
  // Ten milliseconds are far less than the wait built up by now, so the one new socket comes from
  // `retryNow`.
  await clock.advance(10);
  expect(sockets).toHaveLength(before + 1);
});

test('a new connection makes open chats and features reload', async () => {
  // `resync` takes the account as loaded only if there is a user; otherwise it would run
  // `refreshAll` instead of `refreshChanging`.
  setState({ user: { id: 'u' } as User });
  const reload = vi.fn();
  const heard = vi.fn();
  onResync(reload);
  onAccountEvent(['calendar.changed'], heard);
  lastSocket().opens();
  lastSocket().says({ ch: 'events', kind: 'calendar.changed', body: 7 });
  expect(heard).toHaveBeenCalledWith(7, 'calendar.changed');

  lastSocket().ends();
  await clock.advance(1000);
  lastSocket().opens();
  // An open socket isn't enough. The counter moves only when the server says `subscribed`.
  expect(getState().resync).toBe(0);
  lastSocket().says({ ch: 'events', kind: 'subscribed' });
  expect(getState()).toMatchObject({ resync: 1, live: 'open' });
  expect(reload).toHaveBeenCalledOnce();
  await clock.advance(1000);
  // Another device may have changed what the assistant asks about.
  expect(asked).toContain('/v1/me');
});

test('what was asked before the first connection stood is found', async () => {
  lastSocket().opens();
  // The first news of a connection is `subscribed`, with `hears` still false, so `refreshWaiting`
  // asks for what came up between the first loads and now.
  lastSocket().says({ ch: 'events', kind: 'subscribed' });
  await clock.advance(1000);
  expect(asked).toEqual(expect.arrayContaining(['/v1/payments', '/v1/needs-you']));
  asked.length = 0;
  lastSocket().ends();
  await clock.advance(1000);
  // `hears` outlasts the lost socket, because only `startRealtime` resets it, so this second
  // `subscribed` doesn't run `refreshWaiting` again.
  lastSocket().says({ ch: 'events', kind: 'subscribed' });
  expect(asked).toEqual([]);
});
