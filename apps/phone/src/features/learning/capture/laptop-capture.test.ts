/*
 * Follows photos on their way to a laptop, with a service in memory whose uploads wait until the
 * test answers them. Answering by hand fixes the order of events, so a page can be removed, added
 * or lost at a chosen moment, and settle lets pending work go on in between. Arrivals are counted
 * apart from answers, since that count is what laptopCapture goes by when an answer is lost.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { settle } from '@ruvo/client/testing/manual-clock';
import type { PublicCapture } from '@ruvo/protocol/learning/study-answers';
import { expect, test, vi } from 'vitest';
import { laptopCapture } from './laptop-capture';

vi.mock('#/design/overlays/toast', () => ({ toast: () => {} }));

const photo = (uri: string) => ({ uri, w: 3, h: 4, mime: 'image/jpeg' });

async function played() {
  /** What the laptop has counts whether or not the answer arrives. */
  const uploads: { uri: string; answer: (outcome?: Error, hasArrived?: boolean) => void }[] = [];
  let count = 0;
  const log: string[] = [];
  const fails = new Map<string, Error>();
  const on: { done?: () => void } = {};
  const standing = { status: 'open' } as Pick<PublicCapture, 'status'>;
  const call = async (name: string) => {
    log.push(name);
    const failure = fails.get(name);
    if (failure) throw failure;
  };
  const capture = laptopCapture('token', {
    account: new AbortController().signal,
    sendPhoto: (_token, { uri }) =>
      new Promise((resolve, reject) =>
        uploads.push({
          uri,
          // Without arguments the upload succeeds and counts. A failure doesn't count unless the
          // second argument says that the photo got through and just its answer was lost.
          answer(failure, hasArrived = !failure) {
            if (hasArrived) count += 1;
            if (failure) reject(failure);
            else resolve(`item-${uri}`);
          },
        }),
      ),
    calls: {
      capturePublic: async () => ({
        ...standing,
        targetLabel: 'Essay',
        max: 3,
        count,
      }),
      captureDelete: (_token, id) => call(`delete ${id}`),
      captureDone: async () => {
        on.done?.();
        await call('done');
      },
    },
  });
  // Has to come before the first photo: add takes the limit of 3 from the opened capture.
  await capture.open();
  const statuses = () => capture.state.getState().shots.map(({ uri, status }) => `${uri} ${status}`);
  return { capture, uploads, log, fails, on, standing, statuses };
}

test('photos go one at a time, and all have to arrive', async () => {
  const { capture, uploads, log, statuses } = await played();
  for (const uri of ['a', 'b', 'c', 'd']) capture.add(photo(uri));
  await settle();
  expect(uploads.map(({ uri }) => uri)).toEqual(['a']);
  const finished = capture.finish();
  // The word "closed" in a plain error doesn't end the session. The page is marked as failed and b
  // takes its turn.
  uploads[0]?.answer(new Error('Socket closed'));
  await settle();
  uploads[1]?.answer();
  await settle();
  uploads[2]?.answer();
  await finished;
  // The fourth photo is over the limit of 3 and was never added. As a is still unsent, finish
  // returns without telling the laptop.
  expect(statuses()).toEqual(['a error', 'b sent', 'c sent']);
  expect([log, capture.state.getState().ended]).toEqual([[], null]);

  const again = capture.finish();
  await settle();
  uploads[3]?.answer();
  await again;
  expect([log, capture.state.getState().done]).toEqual([['done'], true]);
});

test('a photo whose answer got lost is sent again only if the laptop lacks it', async () => {
  const { capture, uploads, statuses } = await played();
  const lost = new TypeError('Failed to fetch');
  capture.add(photo('a'));
  capture.add(photo('b'));
  await settle();
  // The count was 0 before a and is 1 now, so a passes for sent, though without an item id. For b
  // it is 1 before and after, so b goes again.
  uploads[0]?.answer(lost, true);
  await settle();
  uploads[1]?.answer(lost, false);
  await settle();
  uploads[2]?.answer();
  await settle();
  expect(uploads.map(({ uri }) => uri)).toEqual(['a', 'b', 'b']);
  expect(statuses()).toEqual(['a sent', 'b sent']);
  await capture.open();
  // The service counts 2 photos, and both stand in the list as sent, which leaves 2 - 2 = 0
  // others.
  expect(capture.state.getState().capture?.count).toBe(0);
});

test('a page that was deleted or taken again leaves nothing on the laptop', async () => {
  const { capture, uploads, log, statuses } = await played();
  capture.add(photo('a'));
  capture.add(photo('b'));
  await settle();
  // The upload of a is still running, so there is no item id to delete by. Once the answer brings
  // one, send finds the page gone and takes the photo back.
  capture.remove(capture.state.getState().shots[0]?.key ?? '');
  uploads[0]?.answer();
  await settle();
  uploads[1]?.answer();
  await settle();
  // With a gone, b is first in the list. Its item id is known, so it is deleted at once, before c
  // has arrived.
  capture.retake(capture.state.getState().shots[0]?.key ?? '', photo('c'));
  await settle();
  expect(log).toEqual(['delete item-a', 'delete item-b']);
  expect(statuses()).toEqual(['c uploading']);
});

test('a page that is taken while the laptop is told arrives, too', async () => {
  const { capture, uploads, log, on, statuses } = await played();
  capture.add(photo('a'));
  await settle();
  uploads[0]?.answer();
  let deliver = () => {};
  on.done = () => {
    // Announces a page while captureDone is running. finish finds it among the running work and
    // goes round again, which is why the log has "done" twice.
    capture.expect(new Promise<void>((resolve) => (deliver = resolve)).then(() => capture.add(photo('b'))));
    on.done = undefined;
  };
  const finished = capture.finish();
  await settle();
  expect(capture.state.getState()).toMatchObject({ done: false, finishing: true });
  deliver();
  await settle();
  uploads[1]?.answer();
  await finished;
  expect([log, statuses(), capture.state.getState().done]).toEqual([
    ['done', 'done'],
    ['a sent', 'b sent'],
    true,
  ]);
});

test('who comes back to a session sends more, or hears that it is finished', async () => {
  const { capture, uploads, standing } = await played();
  capture.add(photo('a'));
  await settle();
  uploads[0]?.answer();
  await capture.finish();
  capture.leave();
  await capture.open();
  expect(capture.state.getState()).toMatchObject({ done: false, ended: null, shots: [{ uri: 'a' }] });
  capture.leave();
  standing.status = 'closed';
  await capture.open();
  // The laptop had been told and no page waits, so a closed session shows as done and not as
  // ended.
  expect(capture.state.getState()).toMatchObject({ done: true, ended: null });
});

test('only the service ends a session', async () => {
  const { capture, uploads, fails } = await played();
  capture.add(photo('a'));
  await settle();
  uploads[0]?.answer();
  fails.set('done', new TypeError('Connection closed'));
  await expect(capture.finish()).rejects.toThrow('Connection closed');
  // A status of 500 or more is never read as the end of a session, whatever its text says.
  fails.set('done', new OstrelApiError(502, 'http_502', 'The connection was closed.'));
  await expect(capture.finish()).rejects.toThrow('closed');
  // Who comes back later finds room for as many as before.
  await capture.open();
  expect(capture.state.getState()).toMatchObject({ ended: null, capture: { count: 0 } });
  fails.set('done', new OstrelApiError(410, 'capture_expired', 'Over.'));
  await capture.finish();
  // No call to captureDone has succeeded, so told is still false and the end shows as expired, not
  // as done. finish itself no longer fails, since this error is the session's own.
  expect(capture.state.getState()).toMatchObject({ ended: 'expired', done: false, finishing: false });
});
