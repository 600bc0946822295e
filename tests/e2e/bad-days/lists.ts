// Screens that show lists, and what they say when those are empty.

import type { Page } from '@playwright/test';
import { LEVERS_ID, SKETCHES_ID, SLOPES_ID } from '@ruvo/local-service/learning/homework';
import { DECK_ID, NOTES_ID, PLAN_ID, QUIZ_ID, SET_ID } from '@ruvo/local-service/learning/material';
import { recordOf } from '@ruvo/protocol/values/json-record';

/** What each screen says, or offers, once it knows that there is nothing. */
export const EMPTY: [address: string, ...claims: string[]][] = [
  ['/', 'dialog "Hi, I\'m Ruvo"'],
  ['/sessions', 'No chats yet'],
  ['/inbox', 'Nothing here'],
  ['/activity', "Ruvo hasn't touched anything today.", 'No apps connected.'],
  ['/calendar', 'Connect Google or Outlook'],
  ['/calendar?tab=today', 'Nothing on today'],
  ['/calendar-settings', 'No calendars yet'],
  ['/automations', 'No automations yet'],
  ['/connections', 'Request. Google"'],
  ['/computers', 'No computer yet'],
  ['/settings/account', 'Payment methods. Add a card'],
  ['/settings/devices', 'No devices.'],
  ['/settings/credentials', 'Nothing saved yet'],
  ['/payments/methods', 'No cards yet'],
  ['/payments/history', 'No payments yet'],
  ['/knows', 'Nothing remembered yet'],
  ['/knows?tab=skills', 'No skills found'],
  ['/knows/memory/people'],
  ['/knows/skills/money'],
  ['/shopify', 'No store connected yet'],
  ['/shopify/agents', 'Connect a store first'],
  ['/shopify/history', 'Connect a store first'],
  ['/work', 'All clear', 'No AI teammates yet.'],
  ['/work/approvals', 'All clear'],
  ['/work/spaces', '0 spaces you can open'],
  ['/work/teammates', 'No teammates yet'],
  [`/learn/set/${SET_ID}`, 'No flashcards yet'],
  [`/learn/notes/${NOTES_ID}`],
  [`/learn/plan/${PLAN_ID}`, '0 of 0 sessions done'],
  [`/learn/review?deckId=${DECK_ID}`, 'All caught up'],
  [`/learn/quiz/${QUIZ_ID}`, 'This quiz has no questions yet.'],
  ['/learn/class/physics-10b', 'No assignments yet'],
  [`/learn/assignment/${LEVERS_ID}`, 'Not submitted yet'],
  [`/learn/assignment/${SLOPES_ID}`, '0 / 0 submitted'],
  [`/learn/grade/${SLOPES_ID}`, 'Nothing to review yet.'],
  [`/learn/submit/${SKETCHES_ID}`],
  ['/session/new'],
];

/** Only all of these together tell that nothing needs anybody. */
export const NEEDING = [
  '/v1/needs-you',
  '/v1/credential-requests',
  '/v1/payments',
  '/v1/connections',
  '/v1/edu/invites',
  '/u/ostrel-cloud/node-approvals',
  '/u/ostrel-cloud/browser/view',
];

/**
 * Looks one level deep: an answer counts as a list if it is an array, or if one of its direct
 * fields is. For example, { events: [] } counts even though it is empty, while { data: { events:
 * [] } } does not.
 */
const isList = (answer: unknown) =>
  Array.isArray(answer) || Object.values(recordOf(answer)).some(Array.isArray);
/** The same answer, with other rows. */
export const withRows = (answer: unknown, rows: unknown[]) =>
  Array.isArray(answer)
    ? rows
    : Object.fromEntries(
        Object.entries(recordOf(answer)).map(([name, value]) => [name, Array.isArray(value) ? rows : value]),
      );

/**
 * What to send instead. Without a status, Playwright answers with 200. Giving undefined leaves the
 * request without an answer, so that the app goes on waiting for it.
 */
export type Instead = (answer: unknown, path: string) => { status?: number; json: unknown } | undefined;

/** Puts something else in place of each answer that holds a list. Gives how many are under way. */
export async function answerLists(page: Page, instead: Instead): Promise<() => number> {
  // Shared by all requests of this page, since several can be under way at once.
  let waiting = 0;
  await page.route(/\/(v1|u)\//, async (route) => {
    const request = route.request();
    const { pathname } = new URL(request.url());
    // Only reading is touched. Whatever changes something, and paths that end in config or
    // settings, go on to the server as they are and are not counted.
    if (request.method() !== 'GET' || /\/(config|settings)$/.test(pathname)) return route.continue();
    waiting += 1;
    try {
      // The server is asked first, because only its real answer shows whether there is a list and
      // which shape the other one must have.
      const response = await route.fetch();
      // A body that isn't JSON becomes null here. Otherwise the error would end in the catch
      // below, and the app would never get that answer.
      const answer = await response.json().catch(() => null);
      // An answer without a list is handed on as it was fetched, so the server isn't asked a
      // second time.
      const other = isList(answer) ? instead(answer, pathname) : { response };
      if (other) await route.fulfill(other);
    } catch {
      // The app has given up on it.
    } finally {
      // Runs also when the page has gone or nothing was sent, so the count comes back to 0. A
      // request left without an answer on purpose no longer counts either.
      waiting -= 1;
    }
  });
  // A function rather than a number, so that whoever calls it gets the count of that moment.
  return () => waiting;
}
