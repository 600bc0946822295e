/*
 * Runs the account's loads against replaced methods of `ostrel` and checks what ends up in the
 * store. Tests begin an account, fix what the server answers, run loads and then read the state or
 * the recorded calls. Some change the state while an answer is pending, others let lists grow,
 * make requests fail or move the device's time zone. Where a retry matters, `clock.after` is
 * routed to a manual clock, so the waiting takes no real time and happens only when the test
 * advances it.
 */
import '#/state/testing/mock-phone';
import type { Me } from '@ruvo/client/account/account-types';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { ManualClock } from '@ruvo/client/testing/manual-clock';
import { DEFAULT_SETTINGS, type Settings } from '@ruvo/protocol/account/settings';
import { expect, test, vi } from 'vitest';
import { clock } from '#/platform/clock';
import { beginAccount } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { chatDeleted, upsertSession } from '#/state/chats/chat-list';
import { ostrel } from '#/state/connection/ostrel';
import {
  loadOlderSessions,
  refreshAll,
  refreshChanging,
  refreshConnections,
  refreshMe,
  refreshSessions,
} from './account-loads';

/**
 * All chats made here share one `last_active`, so tests that care about order set their own.
 */
const chat = (id: string, title: string) => ({ id, title, last_active: 1 }) as unknown as SessionRow;

test('a late answer doesn’t undo what has changed since it was asked for', async () => {
  beginAccount();
  setState({ sessions: [chat('a', 'Trip'), chat('b', 'Old'), chat('d', 'Deleted elsewhere')] });
  vi.spyOn(ostrel, 'sessions').mockResolvedValue([
    chat('a', 'Trip'),
    chat('b', 'New'),
    chat('d', 'Deleted elsewhere'),
  ]);
  vi.spyOn(ostrel, 'me').mockResolvedValue({
    user: { id: 'ann' },
    instance: { status: 'waking' },
    settings: {},
  } as Me);
  // `refreshMe` also compares the device's zone with the settings, so the zone is fixed here
  // instead of taken from the machine that runs the test.
  vi.spyOn(Intl.DateTimeFormat.prototype, 'resolvedOptions').mockReturnValue({
    timeZone: 'Etc/Unknown',
  } as never);

  // The loads have to start before the changes below: each remembers the state it started from,
  // and what differs from that when the answer arrives counts as newer.
  const loads = [refreshSessions(), refreshMe()];
  upsertSession(chat('a', 'Trip to Rome'));
  upsertSession(chat('c', 'Begun meanwhile'));
  chatDeleted('d');
  setState({ instance: { status: 'running' } });
  await Promise.all(loads);

  const { sessions, instance, user } = getState();
  // 'a' is a new row object and 'c' wasn't there before, so both are kept; 'd' has gone since, so
  // the answer can't bring it back; 'b' is untouched and takes the server's title.
  expect(sessions.map(({ title }) => title).sort()).toEqual(['Begun meanwhile', 'New', 'Trip to Rome']);
  // The answer is dropped field by field: `instance` changed meanwhile and stays 'running', while
  // `user` didn't and is taken over.
  expect([instance?.status, user?.id]).toEqual(['running', 'ann']);
});

test('the server learns the time zone of the device once', async () => {
  beginAccount();
  const zone = vi.spyOn(Intl.DateTimeFormat.prototype, 'resolvedOptions');
  zone.mockReturnValue({ timeZone: 'Europe/Oslo' } as Intl.ResolvedDateTimeFormatOptions);
  const save = vi.spyOn(ostrel, 'updateSettings').mockImplementation(async (change) => {
    settings = { ...settings, ...change };
    return settings;
  });
  const reread = vi.spyOn(ostrel, 'refreshInstanceSettings').mockResolvedValue({});
  let settings = DEFAULT_SETTINGS;
  vi.spyOn(ostrel, 'me').mockImplementation(async () => ({ user: { id: 'ann' }, settings }) as Me);
  await refreshMe();
  // `refreshMe` doesn't wait for the time zone to be saved, so the test does. The second load then
  // finds Europe/Oslo in the settings and has nothing to save.
  await vi.waitFor(() => expect(reread).toHaveBeenCalled());
  await refreshMe();
  expect(save.mock.calls).toEqual([[{ timeZone: 'Europe/Oslo' }]]);
  expect(getState().settings?.timeZone).toBe('Europe/Oslo');
});

test('a list that was cut off leaves the older chats alone, and the next one brings more', async () => {
  beginAccount();
  const all = Array.from({ length: 130 }, (_, n) => ({ ...chat(`${n}`, `${n}`), last_active: 1000 - n }));
  const sessions = vi.spyOn(ostrel, 'sessions').mockImplementation(async (limit) => all.slice(0, limit));
  vi.spyOn(ostrel, 'messagesPage').mockResolvedValue({ rows: [], more: false });
  setState({ sessions: [] });
  const lengths: number[] = [];
  for (const load of [refreshSessions, loadOlderSessions, refreshSessions, loadOlderSessions]) {
    await load();
    lengths.push(getState().sessions.length);
  }
  // The first load asks for 50 and the second for twice that. The third gets 50 again, but it is
  // cut off, so the 50 older chats stay. The fourth asks for 200 and gets 130, which is the whole
  // list.
  expect(lengths).toEqual([50, 100, 100, 130]);
  // Chat 10 is gone from the server. The next 50 rows reach down to chat 50, so chat 10 falls
  // within what the answer covers and is dropped, while 51 to 129 are older than the answer and
  // stay.
  all.splice(10, 1);
  await refreshSessions();
  expect(getState().sessions).toEqual(all);
  expect(sessions.mock.lastCall?.[0]).toBe(50);
});

test('chats that people don’t see end no list', async () => {
  beginAccount();
  // Sixty on top, and then three for each that somebody has begun.
  const isSeen = (n: number) => n >= 60 && n % 4 === 0;
  const all = Array.from({ length: 400 }, (_, n) => ({
    ...chat(`${n}`, isSeen(n) ? `${n}` : `Subagent: ${n}`),
    last_active: 1000 - n,
  }));
  const sessions = vi.spyOn(ostrel, 'sessions').mockImplementation(async (limit) => all.slice(0, limit));
  // The reach is set back because `loadOlderSessions` doubles it to find its limit.
  setState({ sessions: [], sessionsReach: 0 });
  const lengths: number[] = [];
  for (const load of [refreshSessions, loadOlderSessions, refreshSessions, loadOlderSessions]) {
    await load();
    lengths.push(getState().sessions.length);
  }
  // Seen chats are 60, 64, 68 and so on: 10 among the first 100, 35 among 200 and 85 among 400.
  expect(lengths).toEqual([10, 35, 35, 85]);
  // The first 50 hold nothing that shows, so the same load asks for 100. Older chats then take
  // 200, the refresh repeats 50 and 100, and the last load doubles the reach of 200.
  expect(sessions.mock.calls.slice(-6).map(([limit]) => limit)).toEqual([50, 100, 200, 50, 100, 400]);
});

test('a list of which one server can’t tell shows, and is asked for again', async () => {
  beginAccount();
  const time = new ManualClock();
  const after = vi.spyOn(clock, 'after').mockImplementation((ms, run) => time.after(ms, run));
  const lost = new TypeError('Failed to fetch');
  // Acts as a list put together from two servers of which one fails: it reports the failure, yet
  // answers with a new chat and the rows already known.
  const half = async (_limit?: number, known: SessionRow[] = [], missed?: (failure: unknown) => void) => {
    missed?.(lost);
    return [chat('b', 'New'), ...known];
  };
  const sessions = vi.spyOn(ostrel, 'sessions').mockImplementationOnce(half);
  sessions.mockResolvedValue([chat('b', 'New')]);
  setState({ sessions: [chat('a', 'Deleted since')], sessionsLoaded: false });
  const titles = () => getState().sessions.map(({ title }) => title);

  await refreshSessions();
  // The partial answer shows at once, but `sessionsLoaded` stays false because the failure may
  // pass.
  expect([titles(), getState().sessionsLoaded]).toEqual([['New', 'Deleted since'], false]);
  await time.advance(5000);
  expect([titles(), getState().sessionsLoaded]).toEqual([['New'], true]);

  // Its end isn't found that way.
  sessions.mockImplementationOnce(async (_, known, missed) => (await half(0, known, missed)).slice(1));
  await loadOlderSessions();
  expect(getState().failures.sessions).toBeDefined();
  await time.advance(5000);
  expect(getState().failures.sessions).toBeUndefined();
  after.mockRestore();
});

test('each load keeps its own failure, until it succeeds', async () => {
  beginAccount();
  const sessions = vi.spyOn(ostrel, 'sessions').mockRejectedValue(new OstrelApiError(500, 'down', 'Down.'));
  vi.spyOn(ostrel, 'connections').mockRejectedValue(new OstrelApiError(503, 'busy', 'Busy.'));
  await Promise.all([refreshSessions(), refreshConnections()]);
  expect(getState().failures).toEqual({ sessions: 'Down.', connections: 'Busy.' });
  sessions.mockResolvedValue([]);
  // A success removes only the failure of its own field, so that of the connections outlives both
  // loads.
  await Promise.all([refreshSessions(), refreshMe()]);
  expect(getState().failures).toEqual({ connections: 'Busy.' });
});

test('what failed to load is loaded again by itself, unless the server refused it', async () => {
  beginAccount();
  const time = new ManualClock();
  const after = vi.spyOn(clock, 'after').mockImplementation((ms, run) => time.after(ms, run));
  const connections = vi.spyOn(ostrel, 'connections').mockRejectedValueOnce(new TypeError('Failed to fetch'));
  connections.mockResolvedValue([]);
  await refreshConnections();
  expect(getState().failures.connections).toMatch(/^Can’t reach the server/);
  await time.advance(10_000);
  expect(getState().failures.connections).toBeUndefined();

  // Clearing the count makes the check below cover only the refused load: one call, and no second
  // in ten minutes.
  connections.mockClear().mockRejectedValue(new OstrelApiError(403, 'forbidden', 'No.'));
  await refreshConnections();
  await time.advance(600_000);
  expect(connections).toHaveBeenCalledOnce();
  after.mockRestore();
});

test('a device that was left open elsewhere tells its time zone when that changes, or as somebody comes to it', async () => {
  beginAccount();
  const zone = vi.spyOn(Intl.DateTimeFormat.prototype, 'resolvedOptions');
  const be = (timeZone: string) => zone.mockReturnValue({ timeZone } as Intl.ResolvedDateTimeFormatOptions);
  let settings: Settings = { ...DEFAULT_SETTINGS, timeZone: 'Europe/Oslo' };
  vi.spyOn(ostrel, 'me').mockImplementation(async () => ({ user: { id: 'ann' }, settings }) as Me);
  vi.spyOn(ostrel, 'updateSettings').mockImplementation(async (change) => {
    settings = { ...settings, ...change };
    return settings;
  });
  be('Europe/Oslo');
  // The zones agree, so nothing is saved, but Europe/Oslo is now remembered as told.
  await refreshAll();
  settings = { ...settings, timeZone: 'Asia/Tokyo' };
  // The device still has the zone it told last, so it doesn't overwrite the one that was set
  // elsewhere.
  await refreshChanging();
  expect(settings.timeZone).toBe('Asia/Tokyo');
  be('Europe/Rome');
  await refreshChanging();
  await vi.waitFor(() => expect(settings.timeZone).toBe('Europe/Rome'));
  settings = { ...settings, timeZone: 'Asia/Tokyo' };
  // `refreshAll` forgets what was told, so Europe/Rome is saved again although this device's zone
  // hasn't changed.
  await refreshAll();
  await vi.waitFor(() => expect(settings.timeZone).toBe('Europe/Rome'));
});
