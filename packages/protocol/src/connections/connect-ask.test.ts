/*
 * Follows an ask to connect from a tool's structured result to a chat that goes on: the ask is
 * read and filled in, a line reporting the connection is written and parsed back, and the card's
 * state decides between sending, offering and doing nothing. Times are passed in as plain numbers,
 * so no clock has to be faked.
 */
import { expect, test } from 'vitest';
import { connectAskOf } from './connect-ask';
import { connectLineText, parseConnectLine } from './connect-line';
import { connectIsLive, connectRenewed, shouldContinue } from './continue-after-connect';

// Only a catalog id and a reason that is text or absent are required; other fields fall back, so
// the need "soon" becomes "connect". An access option survives only with the need "permission" and
// when the service lists it itself: slack_send on google is dropped, yet the ask stays.
test.each([
  [{ id: 'google' }, { id: 'google', name: 'Google', need: 'connect' }],
  [
    { id: 'google', name: ' ', need: 'soon' },
    { id: 'google', name: 'Google', need: 'connect' },
  ],
  [
    { id: 'slack', name: 'x'.repeat(70), need: 'reconnect', reason: 'To\n"read" [it]' },
    { id: 'slack', name: 'x'.repeat(60), need: 'reconnect', reason: 'To read it' },
  ],
  [
    { id: 'google', need: 'permission', access: 'gmail_send' },
    { id: 'google', name: 'Google', need: 'permission', access: 'gmail_send' },
  ],
  [
    { id: 'google', access: 'gmail_send' },
    { id: 'google', name: 'Google', need: 'connect' },
  ],
  [
    { id: 'google', need: 'permission', access: 'slack_send' },
    { id: 'google', name: 'Google', need: 'permission' },
  ],
  [{ id: 'google', reason: 3 }, null],
  [{ id: 'constructor' }, null],
  [[], null],
  [undefined, null],
])('an ask to connect: %j', (connect, ask) => expect(connectAskOf({ connect })).toEqual(ask));

// A name of nothing but quotes and brackets comes out empty, so the id replaces it, and an empty
// account also loses its " as ". Both sides count code points: 60 foxes are 120 UTF-16 units but
// still fit the pattern's limit of 60.
test.each([
  [{ id: 'google', name: 'Google', account: 'Work' }, 'Google', 'Work'],
  [{ id: 'google', name: '"[]"', account: '"' }, 'google', null],
  [{ id: 'google', name: '🦊'.repeat(70), account: '🦊'.repeat(130) }, '🦊'.repeat(60), '🦊'.repeat(120)],
])('the line for the assistant reads back: %j', (service, name, account) =>
  expect(parseConnectLine(` ${connectLineText(service)} `)).toEqual({ id: 'google', name, account }),
);

// The name matches lazily, so the first " as " splits the line and the account keeps the second
// "as".
test.each([
  ['[connection a] connected Known as as B', { id: 'a', name: 'Known', account: 'as B' }],
  ['[Connection google] connected Google', null],
  [`[connection ${'a'.repeat(41)}] connected Google`, null],
  ['[connection google] connected Google\nThanks', null],
])('a line that somebody else wrote: %s', (text, line) => expect(parseConnectLine(text)).toEqual(line));

test('a changed connection counts as renewed from five seconds before the ask', () => {
  const at = (changedAt: number) => connectRenewed({ changedAt, calledAt: 50_000 });
  // The bound is exclusive: 50,000 - 5,000 = 45,000 does not count yet.
  expect([at(45_000), at(45_001)]).toEqual([false, true]);
  expect(connectRenewed({ sawOff: true, changedAt: null, calledAt: null })).toBe(true);
});

test('asking for more access needs proof that it was given', () => {
  const live = { connected: true, missingScopes: 0, changedAt: null, calledAt: 1 };
  expect(connectIsLive({ ...live, need: 'connect' })).toBe(true);
  // Nothing here shows a renewal, which only the need "connect" can do without.
  expect(connectIsLive({ ...live, need: 'permission' })).toBe(false);
  expect(connectIsLive({ ...live, need: 'permission', sawOff: true })).toBe(true);
  expect(connectIsLive({ ...live, need: 'connect', missingScopes: 1 })).toBe(false);
});

/**
 * The baseline gives "send", one millisecond short of the 30 minutes; each row below changes one
 * field at most.
 */
const card = {
  connected: true,
  missingScopes: 0,
  alreadySent: false,
  latest: true,
  turnIsLast: true,
  laterUserTurn: false,
  busy: false,
  calledAt: 0,
  now: 1_799_999,
  sawOff: true,
};
test.each([
  [{}, 'send'],
  [{ now: 1_800_000 }, 'offer'],
  [{ sawOff: false }, 'offer'],
  [{ calledAt: null }, 'offer'],
  [{ alreadySent: true }, 'none'],
  [{ laterUserTurn: true }, 'none'],
  [{ busy: true }, 'none'],
  [{ connected: false }, 'none'],
])('a card with %j: %s', (changed, way) => expect(shouldContinue({ ...card, ...changed })).toBe(way));
