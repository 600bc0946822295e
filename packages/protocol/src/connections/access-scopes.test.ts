import { expect, test } from 'vitest';
import {
  accessForRequest,
  accessForScope,
  accessState,
  expandGrant,
  isLimited,
  normScope,
  requestScopes,
} from './access-scopes';
import { catalogEntry } from './catalog';
import type { CatalogEntry } from './catalog-entry';

const entry = (id: string) => catalogEntry(id) as CatalogEntry;
const on = (id: string, grant: string[] | null) =>
  accessState(entry(id), grant)
    .filter((option) => option.on)
    .map((option) => option.id);

test('scopes are the same in any spelling', () => {
  expect(normScope(' Mail.Read ')).toBe(normScope('https://Graph.Microsoft.com/mail.read'));
  expect(normScope('https://www.googleapis.com/auth/gmail.readonly')).toBe('gmail.readonly');
});

test('a grant includes what its scopes include, and what those include', () => {
  expect(on('google', ['gmail.modify'])).toEqual(['gmail_read', 'gmail_send', 'gmail_organize']);
  expect(on('microsoft', [' Mail.ReadWrite '])).toEqual(['mail_read', 'mail_organize']);
  const chain = { ...entry('notion'), implies: { b: ['c'], a: ['b'] } };
  expect([...expandGrant(chain, ['A'])]).toEqual(['a', 'b', 'c']);
});

test('only missing reading limits a connection, and an unknown grant does not', () => {
  const limited = (grant: string[] | null) => isLimited(accessState(entry('google'), grant));
  expect(limited([])).toBe(true);
  expect(limited(['gmail.readonly', 'calendar.readonly', 'drive.readonly'])).toBe(false);
  expect(limited(['?'])).toBe(false);
  expect(limited(null)).toBe(false);
  expect(isLimited(accessState(entry('notion'), []))).toBe(false);
});

const WRITES = ['gmail.compose', 'gmail.modify', 'calendar.events', 'tasks'];
const READS = ['gmail.readonly', 'calendar.readonly', 'drive.readonly'];
test.each([
  ['google', {}, READS],
  ['google', { add: 'tasks_edit' }, [...READS, 'tasks']],
  ['google', { add: 'tasks_edit', incremental: true, granted: [] }, ['tasks']],
  ['google', { add: 'tasks_edit', incremental: true, granted: ['?'] }, [...READS, ...WRITES]],
  ['google', { add: 'base', incremental: true, granted: ['drive'] }, READS.slice(0, 2)],
  ['google', { only: 'drive_read', incremental: true }, ['drive.readonly']],
  ['google', { only: 'gmail_send', incremental: true }, READS],
  ['google', { granted: ['gmail.compose'] }, [...READS, 'gmail.compose']],
  ['microsoft', { add: 'mail_send', incremental: true, granted: [] }, ['User.Read', 'Mail.Send']],
  ['notion', {}, []],
])('%s is asked for the scopes of %j', (id, request, scopes) =>
  expect(requestScopes(entry(id), request)).toEqual(scopes),
);

test.each([
  ['google', 'post', 'gmail.googleapis.com', '/gmail/v1/users/me/messages/send', false, 'gmail_send'],
  ['google', 'GET', 'gmail.googleapis.com', '/gmail/v1/users/me/messages/send', false, null],
  ['google', 'POST', 'WWW.googleapis.com', '/calendar/v3/calendars', false, 'calendar_edit'],
  ['google', 'POST', 'elsewhere.com', '/calendar/v3/calendars', true, null],
  ['linear', 'POST', 'api.linear.app', '/graphql', false, null],
  ['linear', 'POST', 'api.linear.app', '/graphql', true, 'linear_write'],
  ['linear', 'GET', 'api.linear.app', '/graphql', true, null],
])('%s: %s %s%s (refused: %s) needs %s', (id, method, host, path, reactive, option) =>
  expect(accessForRequest(entry(id), method, host, path, { reactive })).toBe(option),
);

test('a scope that a service names leads to its option', () => {
  expect(accessForScope(entry('google'), 'calendar.events profile')).toBe('calendar_edit');
  expect(accessForScope(entry('google'), '')).toBeNull();
});
