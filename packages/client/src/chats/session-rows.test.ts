/*
 * Tests the rules for chat rows: how they are read from the account service, cleaned, ordered,
 * searched and edited, and how the place where a chat runs is worded. Many inputs have wrong types
 * or mixed time units, and the expected values show what is dropped, converted or replaced by a
 * default.
 */
import { describe, expect, test } from 'vitest';
import { OstrelApiError } from '../calls/errors';
import {
  applySessionDeleted,
  cleanSession,
  cleanTitle,
  filterSessions,
  fromControlRow,
  originLabel,
  originOf,
  type SessionRow,
  sessionEditError,
  sortSessions,
  usedNodeOf,
} from './session-rows';

const row = (id: string, more: Partial<SessionRow> = {}): SessionRow => ({ id, title: id, ...more });
const ids = (rows: SessionRow[]) => rows.map(({ id }) => id).join(' ');

test('a row of the account service takes over only what is there', () => {
  // The numeric id becomes text, while a sequence sent as text is left out and not converted.
  expect(fromControlRow({ id: 7, title: '', lastSeq: '9', runState: 'idle' })).toEqual({
    id: '7',
    run_state: 'idle',
  });
  // The entry without an id is dropped. In the other, a null `online` reads as true, because only
  // false means offline, and the odd state reads as connected.
  const devices = [{ id: 'd', name: '', online: null, state: 'odd' }, { name: 'no id' }];
  // A null run id is kept, as it says that there is no run. The time is divided by 1000 and keeps
  // its half second.
  expect(
    fromControlRow({ id: 'a', runId: null, workspace: 'odd', lastActive: 1_900_000_000_500, devices }),
  ).toEqual({
    id: 'a',
    run_id: null,
    workspace: null,
    last_active: 1_900_000_000.5,
    devices: [
      {
        id: 'd',
        name: 'Computer',
        os: '',
        online: true,
        state: 'connected',
        isDefault: false,
        lastUsedAt: null,
      },
    ],
  });
  expect(fromControlRow({ id: 'a', lastActive: '2030-01-01T00:00:00Z' }).last_active).toBe(1_893_456_000);
});

test('protocol markers go from title and preview; a clean row stays itself', () => {
  const clean = row('a', { preview: 'Hi' });
  expect(cleanSession(clean)).toBe(clean);
  // A title that is nothing but a marker becomes null; the preview keeps the text after it.
  const marked = row('a', { title: '[OUT-OF-BAND USER MESSAGE]', preview: '[OUT-OF-BAND USER MESSAGE] Hi' });
  expect(cleanSession(marked)).toMatchObject({ title: null, preview: 'Hi' });
});

test('the newest chat comes first, whatever unit its time has', () => {
  const rows = [
    row('none'),
    row('started', { started_at: 1_900_000_003 }),
    row('seconds', { last_active: 1_900_000_000 }),
    row('same', { last_active: 1_900_000_000 }),
    row('later', { last_active: 1_900_000_001_000 }),
    row('date', { last_active: '2040-01-01T00:00:00Z' }),
  ];
  // "started" has no last_active, so started_at stands in, and its second 1_900_000_003 beats
  // "later", which is 1_900_000_001 in milliseconds. "seconds" and "same" tie and keep their
  // order.
  expect(ids(sortSessions(rows))).toBe('date started later seconds same none');
});

test('a search finds every word in title or preview', () => {
  const rows = [
    row('1', { title: 'Trip to Rome', preview: 'Flights' }),
    row('2', { title: null, preview: 'Rome' }),
  ];
  // Each word may match in either field and as part of a word: "rome" in the title, "flight" in
  // "Flights". The second row lacks "flight".
  expect(ids(filterSessions(rows, ' rome   FLIGHT'))).toBe('1');
  expect(filterSessions(rows, '  ')).toBe(rows);
});

// Case and accents don't count, and neither does the difference between the Turkish dotted and
// dotless i.
test.each([
  ['İstanbul planı', 'istanbul'],
  ['İstanbul planı', 'İSTANBUL PLANI'],
  ['Işık faturası', 'ışık'],
  ['Crème brûlée', 'creme'],
])('the chat "%s" is found by "%s"', (title, query) => {
  expect(filterSessions([row('1', { title }), row('2')], query)).toHaveLength(1);
});

test('removing an unknown chat changes nothing', () => {
  const rows = [row('a')];
  expect(applySessionDeleted(rows, 'b')).toBe(rows);
  expect(applySessionDeleted(rows, 'a')).toEqual([]);
});

// The emoji takes two UTF-16 units, so 119 letters and the emoji make 121. It is dropped whole, as
// a cut at 120 would leave half of it.
test.each([
  ['   ', null],
  [' a \n b ', 'a b'],
  ['x'.repeat(200), 'x'.repeat(120)],
  [`${'x'.repeat(119)}🎉`, 'x'.repeat(119)],
])('the title %j is saved as %j', (typed, saved) => expect(cleanTitle(typed)).toBe(saved));

test('a failed edit says what to do', () => {
  const taken = new OstrelApiError(409, 'conflict', 'Taken');
  expect(sessionEditError(taken, 'rename')).toBe('Another chat already has that name. Pick a different one.');
  // A 409 means a taken name only when renaming; a failed delete shows the error's own message.
  expect(sessionEditError(taken, 'delete')).toBe('Taken');
  expect(sessionEditError(null, 'delete')).toBe("Couldn't delete the chat. Try again.");
});

describe('where a chat runs', () => {
  test.each([
    [{ kind: 'cloud', name: '' }, 'Ruvo cloud'],
    [{ kind: 'node' }, 'Computer'],
    [{ kind: 'node', name: 'Studio', online: false }, 'Studio (offline)'],
    [{ kind: 'cloud', name: 'Cloud', online: false }, 'Cloud'],
    [{ kind: 'moon' }, null],
    [null, null],
  ])('%o reads %j', (origin, label) => {
    expect(originLabel(originOf({ origin } as Pick<SessionRow, 'origin'>))).toBe(label);
  });

  test('is named by the last step on a computer that names one', () => {
    // Makes one turn of each step. The cast is needed because the steps carry only the name and
    // arguments that usedNodeOf reads.
    const turns = (...steps: [name: string, node?: string][]) =>
      steps.map(([name, node]) => ({ steps: [{ name, args: { node } }] })) as unknown as Parameters<
        typeof usedNodeOf
      >[0];
    // computer_use comes later but names no computer, so "Studio" stays, trimmed. web_search isn't
    // a computer tool, and its "x" is ignored.
    expect(usedNodeOf(turns(['node_run', ' Studio '], ['computer_use'], ['web_search', 'x']))).toBe('Studio');
    expect(usedNodeOf(turns(['computer_use']))).toBe('Your computer');
    expect(usedNodeOf(turns(['web_search', 'x']))).toBeNull();
  });
});
