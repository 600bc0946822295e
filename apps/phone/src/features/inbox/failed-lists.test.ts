/*
 * Checks the text that `failedLists` makes of the store's failures and the error of the class
 * invites.
 */
import { expect, test } from 'vitest';
import { failedLists } from './failed-lists';

const ASLEEP = 'Ruvo is asleep. Waking it now.';

// The last two rows mark the limit. Payments, Connections and Class invites make three names and
// are listed; `handedPages` adds a fourth, and only the reason is left.
test.each([
  [{}, null, undefined],
  [{ user: ASLEEP }, null, undefined],
  [{ sessions: ASLEEP, needsYou: ASLEEP }, null, `Chats: ${ASLEEP}`],
  [{ payments: ASLEEP, connections: ASLEEP }, 'No.', `Payments · Connections: ${ASLEEP}\nClass invites: No.`],
  [{ payments: ASLEEP, connections: ASLEEP, handedPages: ASLEEP }, 'No.', ASLEEP],
])('after %j and %j the inbox says %j', (failures, invites, said) => {
  expect(failedLists(failures, invites)).toBe(said);
});
