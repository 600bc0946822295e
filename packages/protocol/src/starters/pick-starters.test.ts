/*
 * Runs pickStarters on fixed input and compares the keys in order, then checks nearDuplicate and
 * afterConnect. The helper keys starts from an input about which nothing is known, so a row names
 * just what differs, and it writes a starter that offers a connection as "email after Google". The
 * expected lists depend on the order of STARTERS and of the general list, so a change to either
 * can show here.
 */
import { expect, test } from 'vitest';
import type { Connection } from '../connections/connection';
import { afterConnect, CONNECT_PENDING_MS } from './after-connect';
import { STARTERS, type Starter } from './catalog';
import { nearDuplicate } from './near-duplicate';
import { pickStarters } from './pick-starters';

type Input = Parameters<typeof pickStarters>[0];

const google = (state: string, more: Partial<Connection> = {}): Connection => ({
  id: 'google',
  name: 'Google',
  state,
  configured: true,
  ...more,
});
const textOf = (id: string) => STARTERS.find((entry) => entry.id === id)?.en.text ?? '';
const keys = (input: Partial<Input>, fromServer?: Starter[]) =>
  pickStarters(
    { connections: null, interests: [], role: null, recent: [], seed: 0, ...input },
    fromServer,
  ).map(({ key, connect }) => (connect ? `${key} after ${connect.name}` : key));

// The seed turns a general list of nine: 2 starts at 'sheet', -1 at the last entry, 'script', and
// 9.7 is cut to 9, a full turn back to the start. With seed 2, 'news' is refused as the fourth
// because that place is kept for an anchor, which 'research' then takes. For the teacher, seed 4
// starts at 'summarize', but that wants a file, so 'news' is used.
test.each<[string, Partial<Input>, string[]]>([
  ['nothing known', {}, ['research', 'trip', 'sheet', 'write']],
  ['two days later, an anchor keeps its place', { seed: 2 }, ['sheet', 'write', 'summarize', 'research']],
  ['the day before the first', { seed: -1 }, ['script', 'research', 'trip', 'sheet']],
  ['a broken day', { seed: 9.7 }, ['research', 'trip', 'sheet', 'write']],
  ['interests come first', { interests: ['home', 'coding'] }, ['meals', 'script', 'research', 'trip']],
  [
    'what was asked lately comes last',
    { recent: ['research', 'trip', 'write'].map(textOf) },
    ['sheet', 'summarize', 'news', 'research'],
  ],
  [
    'a connected mailbox',
    { interests: ['email'], connections: [google('connected')] },
    ['email', 'calendar', 'research', 'trip'],
  ],
  [
    'a mailbox that could be connected',
    { interests: ['email'], connections: [google('not_connected')] },
    ['research', 'trip', 'sheet', 'email after Google'],
  ],
  [
    'one that needs a new sign-in',
    { connections: [google('connected', { needsReconnect: true })] },
    ['research', 'trip', 'sheet', 'email after Google'],
  ],
  [
    'one that the server doesn’t offer',
    { interests: ['email'], connections: [google('not_connected', { configured: false })] },
    ['research', 'trip', 'sheet', 'write'],
  ],
  ['a teacher', { role: 'teacher', seed: 4 }, ['teacherQuiz', 'teacherGrade', 'teacherClassroom', 'news']],
])('%s', (_, input, expected) => {
  expect(keys(input)).toEqual(expected);
});

const starter = (key: string, text: string, more: Partial<Starter> = {}): Starter => ({
  key,
  icon: 'search',
  action: 'send',
  label: key,
  text,
  ...more,
});

test('the server’s starters come first, if they can be used and say something new', () => {
  const fromServer = [
    starter('garden', 'Plan what to plant in a shady garden'),
    starter('again', 'What to plant in my shady garden, a plan'),
    starter('mail', 'Answer the latest mail', { uses: 'google' }),
    starter('fourth', 'Find a quiet café near the river'),
  ];
  // 'again' has the same four telling words as 'garden', 'mail' relies on a connection that isn't
  // there, and 'fourth' lies beyond the three that are looked at.
  expect(keys({}, fromServer)).toEqual(['garden', 'research', 'trip', 'sheet']);
  const connections = [google('connected')];
  expect(keys({ connections }, fromServer).slice(0, 2)).toEqual(['garden', 'mail']);
});

test('no day offers fewer than four, two files to attach, or nothing to begin with', () => {
  // Nine seeds cover each turn of the nine general starters once.
  for (let seed = 0; seed < 9; seed++) {
    const picked = pickStarters({ connections: null, interests: ['files'], role: null, recent: [], seed });
    expect(picked).toHaveLength(4);
    expect(picked.filter(({ action }) => action === 'attach').length).toBeLessThan(2);
    expect(picked.some(({ key }) => ['research', 'trip'].includes(key))).toBe(true);
  }
});

// 'Plan a trip' and 'Plan meals' share one word where two are needed. 'What is this' consists of
// stop words, so nothing is left to compare.
test.each([
  [' Plan a TRIP', 'plan a trip ', true],
  ['Plan a trip', 'Plan meals', false],
  ['Résumé tips for nurses', 'resume tip, nurse', true],
  ['What is this', 'This is what', false],
  ['', '', false],
])('"%s" and "%s" ask for the same: %s', (a, b, expected) => {
  expect(nearDuplicate(a, b)).toBe(expected);
});

// The last row is exactly at the limit: the time elapsed equals CONNECT_PENDING_MS, which already
// counts as too late.
test.each([
  ['wait', {}],
  ['wait', { conn: google('connecting') }],
  ['send', { conn: google('connected') }],
  ['drop', { conn: google('connected'), stillEmpty: false }],
  ['drop', { conn: google('connected'), sent: true }],
  ['drop', { conn: google('connected'), now: CONNECT_PENDING_MS }],
])('a starter that waits for its service: %s', (expected, now) => {
  expect(afterConnect({ startedAt: 0, now: 1, stillEmpty: true, sent: false, ...now })).toBe(expected);
});
