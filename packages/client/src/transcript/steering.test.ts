/*
 * Checks what becomes of messages typed while a run goes on: how the list changes when that run
 * ends or is stopped, whether the history proves that a message was read, and what a client stores
 * and sends next. `item` builds the lists, and `told` reduces results to short strings, so that
 * order and state are compared at once.
 */
import { describe, expect, it } from 'vitest';
import { canSendNow, markSendNow, steerAnswered } from './steer-now';
import { nextQueued, queuedSteers, removeSteer, restoreSteers, steerItem, steersToKeep } from './steer-queue';
import {
  editSteer,
  holdSteers,
  releaseHeld,
  type SteerItem,
  type SteerState,
  sendNext,
  steerArrived,
  steersAfterTurn,
} from './steering';

/**
 * The id is the text, so tests name an item by its words. `fields` comes last and may replace the
 * session.
 */
const item = (text: string, state: SteerState, fields: Partial<SteerItem> = {}): SteerItem => ({
  id: text,
  sessionId: 's',
  text,
  state,
  ...fields,
});
const told = (items: SteerItem[]) =>
  items.map(({ text, state, now, unsure }) =>
    [text, state, ...(now ? ['now'] : []), ...(unsure ? ['unsure'] : [])].join(' '),
  );

describe('when a run ends', () => {
  it('what it read is gone and the rest waits, the urgent first', () => {
    const list = [
      item('read', 'delivered'),
      item('a\n\nb', 'delivered'),
      item('unread', 'delivered'),
      item('sending', 'sending'),
      item('urgent', 'interrupting', { now: true }),
      item('held', 'held'),
      item('other', 'delivered', { sessionId: 'x' }),
    ];
    // Pending texts match by whole lines: "read" is no line of its own beside "unread" and
    // "reading", so it counts as read and goes. "urgent" and "sending" aren't known to have been
    // read or left over, so they return as unsure.
    expect(told(steersAfterTurn(list, 's', 'unread\na\n\nb\nreading'))).toEqual([
      'urgent queued now unsure',
      'a\n\nb queued',
      'unread queued',
      'sending queued unsure',
      'held held',
      'other delivered',
    ]);
  });

  it('what it read stays beside one of the same words of which nobody knows', () => {
    const list = [item('ok', 'delivered'), item('ok', 'sending'), item('look', 'delivered')];
    // "look" was read and goes. The delivered "ok" would go too, but then its one reading in the
    // history could be taken for the other "ok", so both stay, unsure.
    expect(told(steersAfterTurn(list, 's'))).toEqual(['ok queued unsure', 'ok queued unsure']);
    expect(
      told(steersAfterTurn([item('ok', 'queued', { unsure: true }), item('ok', 'delivered')], 's')),
    ).toEqual(['ok queued unsure', 'ok queued unsure']);
    const runs = ['a', 'b'].map((runId) => item(runId, 'delivered', { runId }));
    expect(told(steersAfterTurn(runs, 's', '', 'b'))).toEqual(['a delivered']);
    // The delivered "ok" is looked for first despite its later place, so it takes the one pending
    // line and comes back without doubt.
    const later = [item('ok', 'sending'), item('ok', 'delivered')];
    expect(told(steersAfterTurn(later, 's', 'ok'))).toEqual(['ok queued unsure', 'ok queued']);
  });

  it('what it didn’t read is known though another one says its last line', () => {
    // The longer text is matched first and takes its two lines. In the first case "then" and "ok"
    // remain, so "ok" is unread; in the second nothing remains, so "ok" counts as read.
    const list = [item('ok', 'delivered'), item('look\nok', 'delivered')];
    expect(told(steersAfterTurn(list, 's', 'look\nok\nthen\nok'))).toEqual(['ok queued', 'look\nok queued']);
    expect(told(steersAfterTurn(list, 's', 'look\nok'))).toEqual(['look\nok queued']);
  });
});

it.each([
  ['part of another', ['look at the ok one'], ['ok'], 1],
  ['one line of what the server put together', ['look\nok'], ['ok'], 0],
  ['said twice and read once', ['ok'], ['ok', 'ok'], 1],
  ['said twice and read twice', ['ok', 'ok'], ['ok', 'ok'], 0],
  ['two lines of a longer one', ['ok\nthen\nok'], ['ok', 'ok\nthen\nok'], 1],
  ['read beside a longer one that wasn’t', ['ok'], ['ok', 'look\nok'], 1],
  ['said twice and read once beside a longer one', ['look\nok', 'ok'], ['ok', 'ok', 'look\nok'], 1],
])('sends as many messages as no run has read: %s', (_, read, given, sent) => {
  const rows = read.map((content) => ({ role: 'user', display_kind: 'steer', content }));
  const left = given.map((text) => ({ text }));
  let posted = 0;
  // Each message is checked with those still behind it as `others`, which take their readings
  // first. With "ok" given twice and read once, the first is posted and the last counts as read.
  for (let next = left.shift(); next; next = left.shift()) if (!steerArrived(rows, next, left)) posted += 1;
  expect(posted).toBe(sent);
});

describe('when the user stops a run', () => {
  it('what waited for it is held', () => {
    const list = [
      item('a', 'queued', { now: true }),
      item('b', 'interrupting'),
      item('c', 'interrupting', { taken: true }),
      item('d', 'delivered'),
    ];
    // Held items lose `now`. "c" is dropped because the run has its text already, yet it stays in
    // the second call, whose texts don't match it.
    expect(told(holdSteers(list, 's'))).toEqual(['a held', 'b held', 'd delivered']);
    expect(told(holdSteers(list, 's', ['b']))).toEqual([
      'a queued now',
      'b held',
      'c interrupting',
      'd delivered',
    ]);
  });
});

it('can be told to send one first', () => {
  const list = [item('a', 'sending'), item('b', 'queued'), item('c', 'delivered')];
  expect(told(sendNext(sendNext(list, 'a'), 'b'))).toEqual([
    'a queued now unsure',
    'b queued now',
    'c delivered',
  ]);
  expect(told(['a', 'b', 'c'].reduce(markSendNow, list))).toEqual([
    'a sending',
    'b interrupting now',
    'c interrupting now',
  ]);
  expect(list.map(canSendNow)).toEqual([false, true, true]);
});

it('edits what still waits, and drops what was emptied', () => {
  // Blank text removes an item in whatever state, but new words reach only one that waits: "b" is
  // already on its way with the old ones.
  const list = [item('a', 'queued'), item('b', 'sending')];
  expect(told(editSteer(editSteer(list, 'a', ' x '), 'b', 'y'))).toEqual(['x queued', 'b sending']);
  expect(told(editSteer(list, 'b', ' '))).toEqual(['a queued']);
});

it('finds in the history whether a run took a message', () => {
  // The run's start is in milliseconds and the row's time in seconds, both the same moment. A row
  // from 100 seconds earlier can't have been read by this run.
  const sent = { text: 'Go left', runAt: 1_790_000_000_000 };
  const row = { role: 'user', display_kind: 'steer', content: 'Go  left\nplease', timestamp: 1_790_000_000 };
  expect(steerArrived([row], sent)).toBe(true);
  expect(steerArrived([{ ...row, display_kind: null }], sent)).toBe(false);
  expect(steerArrived([{ ...row, timestamp: 1_789_999_900 }], sent)).toBe(false);
  const [marks, end] = ['[OUT-OF-BAND USER MESSAGE, read it now]', '[/OUT-OF-BAND USER MESSAGE]'];
  expect(steerArrived([{ ...row, content: `${marks}\nGo left\n${end}` }], sent)).toBe(true);
  const reply = (content: string) => ({ role: 'assistant', content });
  expect(steerAnswered([row, reply('Operation interrupted: x'), reply('Left it is')], 'Go left')).toBe(true);
  expect(steerAnswered([row, { role: 'user', content: 'Hi' }, reply('Hello')], 'Go left')).toBe(false);
});

describe('as a list that a client keeps', () => {
  const list = [
    item('a', 'queued'),
    item('b', 'delivered'),
    item('c', 'held', { now: true, taken: true, sentAt: 7 }),
    item('d', 'sending'),
    item('e', 'queued', { now: true, unsure: true, runAt: 5 }),
    item('f', 'queued', { sessionId: 'x' }),
  ];

  it('makes each message once', () => {
    const made = [steerItem('s', ' Go left '), steerItem('s', 'Go left', 'queued')];
    expect(made).toMatchObject([
      { sessionId: 's', text: 'Go left', state: 'sending', sentAt: expect.any(Number) },
      { state: 'queued' },
    ]);
    // The counter lives as long as its module, so a call of `steerItem` in an earlier test would
    // shift these endings.
    const [first, second] = made.map(({ id, sentAt = 0 }) => id.replace(`st${sentAt.toString(36)}`, ''));
    expect([first, second]).toEqual(['0', '1']);
  });

  it('sends the urgent one first, and none while one is edited', () => {
    expect(nextQueued(list, 's')?.text).toBe('e');
    expect(nextQueued(removeSteer(list, 'e'), 's')?.text).toBe('a');
    // Once released, "c" is as urgent as "e", and the earlier in the list wins.
    expect(nextQueued(releaseHeld(list, 'c'), 's')?.text).toBe('c');
    expect([nextQueued(list, 's', 'a'), nextQueued(list, null)]).toEqual([undefined, undefined]);
    expect(told(queuedSteers(list, 's'))).toEqual([
      'a queued',
      'c held now',
      'd sending',
      'e queued now unsure',
    ]);
    expect(queuedSteers(list)).toEqual([]);
  });

  it('stores what waits, and takes nothing else back', () => {
    const waiting = list.filter(({ state }) => state === 'queued' || state === 'held');
    expect(steersToKeep(list)).toEqual(waiting);
    const odd = [
      ...list.filter(({ state }) => state === 'delivered'),
      item(' ', 'queued'),
      { id: 'g' },
      null,
    ];
    const stored = [...waiting.map((each) => ({ ...each, more: 1 })), ...odd];
    expect(restoreSteers(JSON.parse(JSON.stringify(stored)))).toEqual(waiting);
    expect(restoreSteers('[]')).toEqual([]);
  });
});
