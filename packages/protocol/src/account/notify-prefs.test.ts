/*
 * Checks the notification rules on small literal cases: the quiet-hours window, which override
 * answers for a chat, what a patch changes and how full collections make room. Records are built
 * by laying a few fields over the defaults and then go through functions that return new values,
 * so the cases share no changing state and can run in any order.
 */
import { describe, expect, it } from 'vitest';
import {
  applyNotifyPatch,
  DEFAULT_NOTIFY_PREFS,
  inQuietHours,
  NOTIFY_OVERRIDES_MAX,
  NotifyPrefPatch,
  type NotifyPrefs,
  notifyAllowed,
  notifyEventOf,
  notifyScopeOn,
} from './notify-prefs';

/**
 * The spread is shallow: a given `events` replaces the whole default object, so a test that flips
 * one switch spreads the others in itself.
 */
const prefs = (changes: Partial<NotifyPrefs>): NotifyPrefs => ({ ...DEFAULT_NOTIFY_PREFS, ...changes });

describe('quiet hours', () => {
  // The start is later than the end, so this window crosses midnight and matches from 22:00 on or
  // before 07:00.
  const night = { on: true, start: '22:00', end: '07:00', tz: 'UTC' };
  const day = { ...night, start: '09:00', end: '17:00' };

  it.each([
    [night, '23:30', true],
    [night, '06:59', true],
    [night, '07:00', false],
    [night, '21:59', false],
    [night, '00:00', true],
    [day, '09:00', true],
    [day, '17:00', false],
    [{ ...night, end: '22:00' }, '22:00', false],
    [{ ...night, on: false }, '23:30', false],
    // Two hours ahead of UTC.
    [{ ...day, tz: 'Africa/Cairo' }, '07:30', true],
    [{ ...day, tz: null }, '07:30', true],
    [{ ...day, tz: 'Mars/Base' }, '07:30', false],
  ])('%o at %s UTC: %s', (quiet, time, expected) => {
    // The half minute is cut off by the clock format: 06:59:30 still counts as 06:59. Cairo is
    // only the fallback for a missing zone, turning 07:30 into 09:30. An unknown zone is read as
    // UTC instead, where 07:30 lies before 09:00.
    expect(inQuietHours(quiet, Date.parse(`2026-01-15T${time}:30Z`), 'Africa/Cairo')).toBe(expected);
  });
});

describe('what a user wants', () => {
  it('asks the nearest override first', () => {
    const scope = { sessionId: 'c', projectId: 'p', workspaceId: 'w' };
    const muted = prefs({ chats: { c: false }, workspaces: { w: true }, on: false });
    expect(notifyScopeOn(muted, scope)).toEqual({ on: false, from: 'chat' });
    const unmuted = applyNotifyPatch(muted, { scope: 'chat', id: 'c', on: null });
    expect(notifyScopeOn(unmuted, scope)).toEqual({ on: true, from: 'workspace' });
    // Every plain object inherits `constructor`, so a lookup that didn't ask for own keys would
    // find a function here instead of falling through to the global switch.
    expect(notifyScopeOn(unmuted, { sessionId: 'constructor' })).toEqual({ on: false, from: 'global' });
  });

  it('lets only its own switch silence news about devices', () => {
    const off = prefs({ on: false });
    expect(notifyAllowed(off, 'done', {})).toBe(false);
    expect(notifyAllowed(off, 'devicePaired', {})).toBe(true);
    const silenced = prefs({ events: { ...off.events, devicePaired: false } });
    expect(notifyAllowed(silenced, 'devicePaired', {})).toBe(false);
  });

  // The second value matters only for `helper_input`; `session_done` ignores it.
  it.each([
    ['helper_input', 'question', 'question'],
    ['helper_input', undefined, 'approval'],
    ['session_done', 'question', 'done'],
    ['toString', undefined, null],
  ])('files %s (%s) under %s', (kind, subKind, event) => {
    expect(notifyEventOf(kind, subKind)).toBe(event);
  });
});

describe('changes', () => {
  it('sets and removes quiet hours only when named', () => {
    const quiet = { on: true, start: '22:00', end: '07:00', tz: null };
    const set = applyNotifyPatch(DEFAULT_NOTIFY_PREFS, { scope: 'global', quiet, events: { done: false } });
    expect(set).toEqual(prefs({ quiet, events: { ...DEFAULT_NOTIFY_PREFS.events, done: false } }));
    // A patch without `quiet` keeps the hours, while an explicit null clears them.
    expect(applyNotifyPatch(set, { scope: 'global', on: false }).quiet).toEqual(quiet);
    expect(applyNotifyPatch(set, { scope: 'global', quiet: null }).quiet).toBeNull();
  });

  it('does not fill in event switches that a change leaves out', () => {
    const patch = { scope: 'global', events: { done: false } };
    // The device switches have defaults in the full schema. If parsing a patch filled them in,
    // changing `done` would turn muted device events back on.
    expect(NotifyPrefPatch.parse(patch)).toEqual(patch);
  });

  it('keeps the hundred devices muted last', () => {
    const full = prefs({ mutedDevices: Array.from({ length: 100 }, (_, i) => `d${i}`) });
    // `d0` is already listed, so it moves to the end and nobody is dropped. A new id makes 101
    // entries, and the oldest, `d0`, goes.
    const again = applyNotifyPatch(full, { scope: 'device', id: 'd0', muted: true }).mutedDevices;
    expect([again.length, again[0], again.at(-1)]).toEqual([100, 'd1', 'd0']);
    const more = applyNotifyPatch(full, { scope: 'device', id: 'new', muted: true }).mutedDevices;
    expect([more.length, more[0], more.at(-1)]).toEqual([100, 'd1', 'new']);
  });

  // Objects list integer-like keys such as `7` first, so trimming after the insertion would drop
  // the entry just set.
  it.each(['new', '7'])('drops the oldest override for %s', (id) => {
    const chats = Object.fromEntries(
      Array.from({ length: NOTIFY_OVERRIDES_MAX }, (_, i) => [`c${i}`, false]),
    );
    const more = applyNotifyPatch(prefs({ chats }), { scope: 'chat', id, on: true }).chats;
    expect(Object.keys(more)).toHaveLength(NOTIFY_OVERRIDES_MAX);
    expect([more['c0'], more['c1'], more[id]]).toEqual([undefined, false, true]);
    const same = applyNotifyPatch(prefs({ chats }), { scope: 'chat', id: 'c0', on: true }).chats;
    expect([Object.keys(same).length, Object.keys(same).at(-1)]).toEqual([NOTIFY_OVERRIDES_MAX, 'c0']);
  });
});
