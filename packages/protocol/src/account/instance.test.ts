/*
 * Tests when an instance counts as stale and how parked helpers change the number of sub-agents.
 * Every case alters a snapshot that is only just stale, so whatever reasons appear come from the
 * alteration.
 */
import { describe, expect, it } from 'vitest';
import { type ActivitySnapshot, isStale, liveSubagents, STALE_AFTER_MS } from './instance';

const now = Date.parse('2026-01-15T12:00:00Z');
const iso = (ms: number) => new Date(ms).toISOString();

/**
 * The last activity lies exactly `STALE_AFTER_MS` back, which already counts as stale; one
 * millisecond less doesn't.
 */
const snapshot = (changes: Partial<ActivitySnapshot> = {}): ActivitySnapshot => ({
  instanceId: 'i',
  at: iso(now),
  lastUserActivityAt: iso(now - STALE_AFTER_MS),
  activeRuns: 0,
  activeSubagents: 0,
  backgroundProcesses: 0,
  kanbanRunning: 0,
  browserBusy: false,
  voiceOpen: false,
  nextCronFireAt: null,
  pinnedAwakeUntil: null,
  ...changes,
});

describe('isStale', () => {
  it.each<[Partial<ActivitySnapshot>, string[]]>([
    [{}, []],
    [{ lastUserActivityAt: iso(now - STALE_AFTER_MS + 1) }, ['recent_user_activity']],
    [{ lastUserActivityAt: null, activeRuns: 1 }, ['no_activity_record', 'active_runs']],
    [{ lastUserActivityAt: 'yesterday' }, ['no_activity_record']],
    [{ nextCronFireAt: iso(now + 600_000) }, ['cron_due']],
    [{ nextCronFireAt: iso(now + 600_001) }, []],
    [{ nextCronFireAt: iso(now - 1), nextWakeKind: 'wake_me' }, ['wake_due']],
    [{ pinnedAwakeUntil: iso(now) }, []],
    [
      { pinnedAwakeUntil: iso(now + 1), browserBusy: true, voiceOpen: true },
      ['browser_busy', 'voice_open', 'pinned_awake'],
    ],
  ])('%o is kept awake by %o', (changes, reasons) => {
    // Reasons are compared in order, so rearranging the checks in `isStale` breaks cases with
    // several.
    expect(isStale(snapshot(changes), now)).toEqual({ stale: reasons.length === 0, reasons });
  });

  it('counts activity that was seen elsewhere', () => {
    expect(isStale(snapshot(), now, now - 1).reasons).toEqual(['recent_user_activity']);
    // One millisecond after the epoch is a record, though a very old one; 0 would mean none.
    expect(isStale(snapshot({ lastUserActivityAt: null }), now, 1).stale).toBe(true);
  });
});

it('lets parked helpers sleep only when told so', () => {
  const busy = snapshot({ activeSubagents: 3, helpers: { live: 1, parked: 2 } });
  // Three active less two parked leaves 1, the same as `live`.
  expect(liveSubagents(busy, { parkedMaySleep: true })).toBe(1);
  expect(liveSubagents(busy)).toBe(3);
  expect(liveSubagents(snapshot({ activeSubagents: 2 }))).toBe(2);
});
