/*
 * Hands in three pages through a homework object whose server, photo upload and storage are plain
 * functions in memory. Uploads and submissions go through one log, and a hook filed under the
 * logged text runs at that very step, so a test can refuse a call, end the account or change the
 * work midway. Sessions and submissions outlast a try, so the next one finds what the last one
 * left.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import type { Submission } from '@ruvo/protocol/learning/class-answers';
import { expect, test, vi } from 'vitest';
import { hasArrived, homework } from './homework';
import type { Pages } from './kept-pages';

vi.mock('#/design/overlays/toast', () => ({ toast: () => {} }));

type Calls = Parameters<typeof homework>[1]['calls'];

const photo = (uri: string) => ({ uri, w: 3, h: 4, mime: 'image/jpeg' });

function played() {
  const log: string[] = [];
  const account = new AbortController();
  const on: Record<string, () => void> = {};
  /** The ids of what arrived in each session. */
  const sessions: string[][] = [];
  const submissions: Submission[] = [];
  // The entry is written before its hook runs, so a refused step still shows in the log. A hook
  // that throws makes the call around it fail.
  const note = (what: string) => {
    log.push(what);
    on[what]?.();
  };
  const calls: Calls = {
    createCapture: async () => {
      // The new length less one is the index of the session, so the first token is 0 and the
      // second 1.
      const token = String(sessions.push([]) - 1);
      return { id: token, token };
    },
    capture: async (id) => ({
      items: (sessions[Number(id)] ?? []).map((uri) => ({ id: `item-${uri}`, blob: `blob-${uri}` })),
    }),
    submit: async (_id, { pages: all }) => {
      note(all.map(({ blob, questionIds }) => `${blob}:${questionIds.join('+')}`).join(' '));
    },
    submissions: async () => submissions,
    closeCapture: async () => {},
  };
  const begin = (pages: Pages) =>
    homework('essay', {
      pages,
      account: account.signal,
      keep: (_before, now) => now,
      sendPhoto: async (token, { uri }) => {
        // Comes before the push: a photo refused here is logged but never stands in its session.
        note(uri);
        sessions[Number(token)]?.push(uri);
        return `item-${uri}`;
      },
      calls,
    });
  const work = begin({ shots: [], matches: null });
  for (const uri of ['a', 'b', 'c']) work.add(photo(uri));
  work.match(['1', '2', '3', '4', '5']);
  return { work, begin, calls, log, on, account, sessions, submissions };
}

const yes = async () => true;
const refuse = () => {
  throw new OstrelApiError(410, 'capture_expired', 'refused');
};

const SUBMITTED = 'blob-a:1+2 blob-b:3+4 blob-c:5';

test('pages are handed in one after the other, and a second try goes on with the one that failed', async () => {
  const { work, log, on } = played();
  // The hook stays, so c is refused in the first session and again in the new one that is opened
  // for it. Only then does submit fail, and a and b keep their item ids.
  on.c = refuse;
  await expect(work.submit(yes)).rejects.toThrow('refused');
  expect(work.state.getState()).toMatchObject({ progress: null, shots: [{ uri: 'a' }, {}, {}] });
  delete on.c;
  log.length = 0;
  work.toggle(2, '1');
  // What is on its way doesn't change any more.
  on.c = () => work.toggle(0, '1');
  // The first call sets progress before it waits for anything, so the second finds it set and
  // gives false.
  expect(await Promise.all([work.submit(yes), work.submit(yes)])).toEqual([true, false]);
  expect(log).toEqual(['c', `${SUBMITTED}+1`]);
  expect(await work.submit(yes)).toBe(false);
});

test('a session that ends on a slow way is followed by another', async () => {
  const { work, log, on, sessions } = played();
  on.b = () => {
    delete on.b;
    refuse();
  };
  expect(await work.submit(yes)).toBe(true);
  expect(sessions).toEqual([['a'], ['b', 'c']]);
  expect(log.at(-1)).toBe(SUBMITTED);
});

test('what the server has forgotten is sent again', async () => {
  const { work, log, on, sessions } = played();
  on[SUBMITTED] = refuse;
  await expect(work.submit(yes)).rejects.toThrow('refused');
  delete on[SUBMITTED];
  // Takes a out of the second session just before c joins it. sendAll then finds no file for a and
  // sends that page alone once more.
  on.c = () => sessions[1]?.shift();
  log.length = 0;
  expect(await work.submit(yes)).toBe(true);
  expect(log).toEqual(['a', 'b', 'c', 'a', SUBMITTED]);
});

const submission = (id: string, urls: string[], status = 'submitted') =>
  ({ id, status, pages: urls.map((url) => ({ url })) }) as Submission;

test('what arrived before the app ended isn’t handed in again', async () => {
  const { work, begin, log, on, submissions } = played();
  let kept = work.state.getState();
  // The attempt is stored by now, but submit hasn't returned: this is what an app that ends here
  // leaves behind.
  on[SUBMITTED] = () => {
    kept = work.state.getState();
  };
  await work.submit(yes);
  const { attempt, shots, matches } = kept;
  submissions.push(submission('new', ['1', '2', '3']));
  log.length = 0;
  // The kept item ids spare the uploads. The attempt spares the submission: its earlier list is
  // empty, so three pages under an unknown id count as its arrival.
  expect(await begin({ attempt, shots, matches }).submit(yes)).toBe(true);
  expect(log).toEqual([]);
});

test('who has handed in elsewhere meanwhile is asked first, and so is who may have', async () => {
  const { work, log, submissions } = played();
  submissions.push(submission('own', ['x']));
  expect(await work.submit(async () => false)).toBe(false);
  expect([log, work.state.getState().progress]).toEqual([[], null]);
  // An entry with the status missing isn't work handed in, so nobody is asked and the refusal to
  // replace doesn't matter.
  submissions.splice(0, 1, submission('own', [], 'missing'));
  expect(await work.submit(async () => false)).toBe(true);

  const other = played();
  // Not knowing what is there counts like finding something: the failure becomes undefined, and
  // mayReplace is asked.
  other.calls.submissions = async () => refuse();
  expect(await other.work.submit(async () => false)).toBe(false);
});

// The attempt has pages a and b. An id that wasn't there earlier needs only as many pages; a known
// id also needs each blob in some address, in whatever order.
test.each([
  ['the first', [], [submission('new', ['x', 'y'])], true],
  ['a place for it', [], [submission('new', [], 'missing')], false],
  ['what was there before', ['old'], [submission('old', ['x', 'y'])], false],
  ['its files in that place', ['old'], [submission('old', ['/b?x', '/a?x'])], true],
  ['something else', [], [submission('quiz', [])], false],
])('%s: has it arrived?', (_what, earlier, submissions, arrived) => {
  const pages = ['a', 'b'].map((blob) => ({ blob, questionIds: [] }));
  expect(hasArrived({ pages, earlier }, submissions)).toBe(arrived);
});

test('nobody hands in the pages of an account that has ended', async () => {
  const { work, log, on, account } = played();
  // Changes are dropped once the account is aborted, so the item id of c isn't kept, and no
  // submission reaches the log.
  on.c = () => account.abort();
  await expect(work.submit(yes)).rejects.toThrow('The account has ended.');
  expect(log).toEqual(['a', 'b', 'c']);
});
