/*
 * Holds two tables of cases, one for how far an asked-for service is and one for what its card
 * says. Both use the same made-up Google connection and ask, and each row names just what differs
 * from the usual situation. Times are passed in as numbers, so no case depends on a real clock.
 */
import type { Connection } from '@ruvo/protocol/connections/connection';
import { expect, test } from 'vitest';
import { mergeConnections } from '#/features/connections/connection-cards';
import type { ConnectEntry } from '#/features/live-cards/thread/connect-thread';
import { askProgress } from './ask-progress';
import { askWords } from './ask-words';

const MINUTE_MS = 60_000;
const CALLED_AT = 100 * MINUTE_MS;
/**
 * The marks have been read and neither is set, which differs from undefined marks that are still
 * being looked up.
 */
const UNMARKED = { sawOff: false, continued: false };

/**
 * Merging fills in what isn't given here, such as the services behind 'Gmail · Calendar · Drive'.
 * The result is searched by id, so its order and length don't matter.
 */
const service = (more: Partial<Connection> = {}) =>
  mergeConnections([{ id: 'google', name: 'Google', state: 'connected', ...more }]).find(
    ({ id }) => id === 'google',
  ) ?? null;
/**
 * `ask` changes single fields of the request, whereas an `ask` inside `more` would replace it
 * whole.
 */
const entry = (more: Partial<ConnectEntry> = {}, ask: Partial<ConnectEntry['ask']> = {}): ConnectEntry => ({
  ask: { id: 'google', name: 'Google', need: 'connect', ...ask },
  latest: true,
  turnIsLast: true,
  laterUserTurn: false,
  calledAt: CALLED_AT,
  key: 'call',
  ...more,
});

type Situation = Parameters<typeof askProgress>[0];
/**
 * Usually the service is connected, nothing is marked and the call is one minute old, which gives
 * [false, true, 'offer'].
 */
const progress = (more: Partial<Situation>) => {
  const usual = { entry: entry(), service: service(), marks: UNMARKED, changedAt: null, busy: false };
  const { hasChanged, isDone, next } = askProgress({ ...usual, now: CALLED_AT + MINUTE_MS, ...more });
  return [hasChanged, isDone, next];
};

const access = (on: boolean) => [{ id: 'gmail_send', write: true, on }];
const forAccess = entry({}, { need: 'permission', access: 'gmail_send' });
/**
 * The service was seen without what is asked for, so being connected now is a change.
 */
const SEEN = { sawOff: true, continued: false };

// Each row ends with hasChanged, isDone and next. With the same marks, an age of one minute gives
// 'send' and one of 30 minutes 'offer'. An access that is still off counts as changed although the
// service is connected, because `askProgress` takes both together as connected. One that was on
// all along doesn't fulfil a request for permission; it must have been seen off first.
test.each<[string, Partial<Situation>, boolean, boolean, string]>([
  ['nobody knows the service', { service: null }, false, false, 'none'],
  ['it isn’t connected', { service: service({ state: 'not_connected' }) }, true, false, 'none'],
  ['it was connected all along', {}, false, true, 'offer'],
  ['it was connected since', { marks: SEEN }, true, true, 'send'],
  ['another device has connected it', { changedAt: CALLED_AT + 5 }, true, true, 'send'],
  ['the phone hasn’t looked up its marks', { marks: undefined, changedAt: CALLED_AT }, true, true, 'none'],
  ['the chat has gone on', { marks: { sawOff: true, continued: true } }, true, true, 'none'],
  ['the chat takes no message', { marks: SEEN, busy: true }, true, true, 'none'],
  ['somebody has written since', { marks: SEEN, entry: entry({ laterUserTurn: true }) }, true, true, 'none'],
  ['half an hour has passed', { marks: SEEN, now: CALLED_AT + 30 * MINUTE_MS }, true, true, 'offer'],
  [
    'one access is still off',
    { entry: forAccess, service: service({ access: access(false) }) },
    true,
    false,
    'none',
  ],
  [
    'that access was on all along',
    { entry: forAccess, service: service({ access: access(true) }) },
    false,
    false,
    'none',
  ],
  [
    'it was allowed since',
    { entry: forAccess, service: service({ access: access(true) }), marks: SEEN },
    true,
    true,
    'send',
  ],
])('when %s', (_, situation, ...expected) => {
  expect(progress(situation)).toEqual(expected);
});

/**
 * Lists title, detail and button in the order in which `askWords` writes its properties, so
 * another order there would break the rows.
 */
const words = (more: Partial<Parameters<typeof askWords>[0]>) =>
  Object.values(
    askWords({
      ask: entry().ask,
      service: service({ state: 'not_connected' }),
      isDone: false,
      isWorking: false,
      ...more,
    }),
  );

// An ask for one access gets the words for that access only if Google is connected. With the usual
// 'not_connected' it falls through to 'Allow more access to Google'. The last row shows that a
// service set up elsewhere changes the button alone.
test.each<[Partial<Parameters<typeof askWords>[0]>, string[]]>([
  [{}, ['Connect Google', 'Gmail · Calendar · Drive', 'Connect']],
  [{ service: null }, ['Connect Google', '', 'Connect']],
  [{ isWorking: true }, ['Connecting Google…', 'Finish in the window that opened', '']],
  [{ service: service({ state: 'not_connected', configured: false }) }, ['Google', 'Not available yet', '']],
  [
    { service: service({ state: 'needs_attention' }) },
    ['Reconnect Google', 'Your sign-in expired', 'Reconnect'],
  ],
  [{ service: service({ account: 'ann' }), isDone: true }, ['Google connected', 'Signed in as ann', '']],
  [
    { ask: forAccess.ask, service: service({ access: access(false) }) },
    ['Allow Ruvo to write and send email', 'Google stays connected. This adds one permission.', 'Allow'],
  ],
  [
    { ask: forAccess.ask, service: service({ access: access(true) }), isDone: true },
    ['Allowed in Google', 'Ruvo can now write and send email', ''],
  ],
  [
    { ask: forAccess.ask },
    ['Allow more access to Google', 'Google needs one more permission', 'Allow access'],
  ],
  [
    { service: service({ state: 'not_connected', kind: 'shop_install' }) },
    ['Connect Google', 'Gmail · Calendar · Drive', 'Open in Connections'],
  ],
])('%j says %j', (situation, expected) => {
  expect(words(situation)).toEqual(expected);
});
