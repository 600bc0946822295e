/*
 * Tests how events about activity, presence and workspaces are merged into chat rows and
 * computers. Many checks use `toBe`, because a list or row without news must come back as the same
 * object. The shared `rows` hold an idle chat first and a running one second, so index 1 is the
 * row that an activity for chat "a" changes.
 */
import type { SessionActivityEvent } from '@ruvo/protocol/account/account-events';
import { describe, expect, test } from 'vitest';
import {
  applyActivity,
  applyPresenceToComputers,
  applyPresenceToSessions,
  applySessionActivity,
  applySessionWorkspace,
  applyWorkspaceDeleted,
} from './session-activity';
import type { SessionRow } from './session-rows';

/**
 * Ends in half a second, so NOW_S is 1900000000.5: the present time is stored in seconds with its
 * fraction.
 */
const NOW = 1_900_000_000_500;
const NOW_S = NOW / 1000;
const STUDIO = '7b0e8a52-2c4f-4c3e-9d59-1b8f0f6c1a11';
const origin = { kind: 'node' as const, deviceId: STUDIO, name: 'Studio', os: 'macos' as const };
const device = {
  id: STUDIO,
  name: 'Studio',
  os: 'macos',
  online: true,
  state: 'connected' as const,
  isDefault: true,
  lastUsedAt: null,
};

/**
 * By default this ends the run of `chat`: the same run id, sequence 41 right after the row's 40,
 * and a time older than the row's.
 */
const activity = (more: Partial<SessionActivityEvent> = {}): SessionActivityEvent => ({
  sessionId: 'a',
  runId: 'r1',
  runState: 'completed',
  lastSeq: 41,
  title: null,
  origin,
  lastActive: 1_800_000_000,
  devices: [],
  ...more,
});

const chat: SessionRow = {
  id: 'a',
  title: 'A',
  run_id: 'r1',
  run_state: 'running',
  last_seq: 40,
  last_active: 1_850_000_000,
};
const other: SessionRow = { id: 'b', title: 'B' };
const rows = [other, chat];

describe('an activity', () => {
  const applied = (more: Partial<SessionActivityEvent>) => applySessionActivity(rows, activity(more), NOW)[1];

  test('that was overtaken by one of the same run changes nothing', () => {
    // 39 is below the row's 40 and the run is the same, so the whole event is dropped.
    expect(applySessionActivity(rows, activity({ lastSeq: 39 }), NOW)).toBe(rows);
    // Sequences are compared for staleness within one run only. The new run id is taken, while
    // last_seq stays at 40 because it doesn't go down.
    expect(applied({ lastSeq: 39, runId: 'r2' })).toMatchObject({ run_id: 'r2', last_seq: 40 });
  });

  test('that comes again changes nothing', () => {
    const ended = applySessionActivity(rows, activity(), NOW);
    // The clone has equal contents but new objects for origin and devices, so comparing references
    // alone would fail here. The later clock doesn't matter, as an ended run doesn't use it.
    expect(applySessionActivity(ended, structuredClone(activity()), NOW + 1000)).toBe(ended);
  });

  test('replaces its row only', () => {
    const [first, second] = applySessionActivity(rows, activity({ title: 'New', workspace: null }), NOW);
    expect(first).toBe(other);
    expect(second).toMatchObject({ title: 'New', run_state: 'completed', last_seq: 41, workspace: null });
    // A sequence of 0 counts as not told: the event isn't stale, and last_seq stays. The null
    // title leaves "A" in place.
    expect(applied({ lastSeq: 0 })).toMatchObject({ title: 'A', last_seq: 40 });
    // A workspace that the event leaves out adds no key, whereas the null above is written.
    expect(applied({})).not.toHaveProperty('workspace');
  });

  // An active run takes the present time. An ended one moves the row's time only forward:
  // 1_860_000_000_000 is read as milliseconds, becomes 1_860_000_000 and beats the row's
  // 1_850_000_000.
  test.each<[what: string, more: Partial<SessionActivityEvent>, lastActive: number]>([
    ['now while the run goes on', { runState: 'waiting_for_approval' }, NOW_S],
    ['as it was after an older end', {}, 1_850_000_000],
    ['later after a later end, told in milliseconds', { lastActive: 1_860_000_000_000 }, 1_860_000_000],
    ['now for a new chat that does not tell', { sessionId: 'new', lastActive: 0 }, NOW_S],
    ['as told for a new chat', { sessionId: 'new' }, 1_800_000_000],
  ])('makes the chat active %s', (_, more, lastActive) => {
    const merged = applySessionActivity(rows, activity(more), NOW);
    expect(merged.find(({ id }) => id === (more.sessionId ?? 'a'))?.last_active).toBe(lastActive);
  });

  test('of an unknown chat puts it first and says so', () => {
    // `ended` is false although the event says "completed", because no row was running before.
    const { sessions, unknown, ended } = applyActivity(rows, activity({ sessionId: 'new' }), NOW);
    expect(sessions.map(({ id }) => id)).toEqual(['new', 'b', 'a']);
    expect([unknown, ended]).toEqual([true, false]);
  });

  test('takes from computers and row whether its computer is online', () => {
    const online = (row: SessionRow, computers?: { id: string; node_id?: string; online: boolean }[]) => {
      const { sessions, ended } = applyActivity([row], activity({ devices: [device] }), NOW, computers);
      expect(ended).toBe(true);
      return [sessions[0]?.origin?.online, sessions[0]?.devices?.[0]?.online];
    };
    // The computer is listed under another id and found by its node_id. Its false beats the true
    // in the event's own device entry.
    expect(online(chat, [{ id: 'x', node_id: STUDIO, online: false }])).toEqual([false, false]);
    // Nothing is listed and the event's origin is silent, so the origin takes the row's state and
    // the device keeps its own.
    expect(online({ ...chat, origin: { ...origin, online: true } }, [])).toEqual([true, true]);
    expect(online(chat)).toEqual([undefined, true]);
  });
});

test('presence reaches the rows and computers that it changes, and no other', () => {
  const presence = { deviceId: STUDIO, online: false, at: '2030-01-01T00:00:00Z' };
  const list = [other, { ...chat, origin, devices: [device] }];
  const gone = applyPresenceToSessions(list, presence);
  expect(gone[0]).toBe(other);
  expect(gone[1]).toMatchObject({ origin: { online: false }, devices: [{ online: false }] });
  // The same presence a second time finds nothing to change.
  expect(applyPresenceToSessions(gone, presence)).toBe(gone);

  const computers = [{ id: 'x', node_id: STUDIO, online: true }];
  const away = applyPresenceToComputers(computers, presence);
  expect(away).toEqual([{ id: 'x', node_id: STUDIO, online: false, last_seen: presence.at }]);
  expect(applyPresenceToComputers(away, presence)).toBe(away);
  expect(applyPresenceToComputers(null, presence)).toBeNull();
});

test('a chat follows its workspace', () => {
  const moved = applySessionWorkspace(rows, { sessionId: 'a', workspace: { id: 'w', name: 'Work' } });
  expect(moved[1]?.workspace?.id).toBe('w');
  expect(applySessionWorkspace(rows, { sessionId: 'x', workspace: null })).toBe(rows);
  expect(applyWorkspaceDeleted(moved, 'w')[1]?.workspace).toBeNull();
  expect(applyWorkspaceDeleted(moved, 'x')).toBe(moved);
});
