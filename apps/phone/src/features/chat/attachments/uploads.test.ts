/*
 * Plays the composer's uploads through from choice to draft, with the server call replaced by one
 * that each test ends or fails by hand. `addPicked` starts uploads, which land in `calls` in the
 * order they begin; the test settles them, awaits `settled` and compares what `attachmentsOf`
 * would show. The stores live in modules and outlast a test, so `beforeEach` has to empty them. A
 * restart is acted out by ending the uploads and the account, then calling `resumeUploads`.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import type { FileInfo } from '@ruvo/client/files/file-types';
import type { UploadOptions } from '@ruvo/client/files/upload-file';
import { beforeEach, expect, test, vi } from 'vitest';
import { clock } from '#/platform/clock';
import type { PickedFile } from '#/platform/picked-file';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { setOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import {
  adoptDraft,
  giveDraft,
  onDraftMove,
  readDraftFiles,
  sendDraft,
  writeDraft,
} from '#/state/outbox/drafts';
import { moveCutOff, pickFor, resumeUploads } from './cut-off-uploads';
import {
  addPicked,
  addStored,
  attachmentsOf,
  endUploads,
  removeAttachment,
  retryUpload,
  takeAttachments,
} from './uploads';

// A size of 0 stands for a file that is missing or empty: `resumeUploads` drops `gone.png` for it,
// and `empty.txt` is refused when it is picked.
vi.mock('#/platform/local-file', () => ({
  localSize: (uri: string) => (/gone|empty/.test(uri) ? 0 : 10),
  rangeReader: () => ({ close() {} }),
}));
/**
 * `splice(0)` hands the photo out once, so whoever asks again gets an empty list.
 */
const left = [{ uri: 'file:///camera.jpg', name: 'camera.jpg', size: 10 }];
vi.mock('#/platform/file-pickers', () => ({ choiceLeftBehind: async () => left.splice(0) }));

let isHeld = false;
vi.mock('#/platform/ask-to-close', () => ({
  askToClose() {
    isHeld = true;
    return () => {
      isHeld = false;
    };
  },
}));

interface Call {
  name: string;
  options: UploadOptions;
  end: (info: Partial<FileInfo>) => void;
  fail: (error: unknown) => void;
}

/**
 * Replaced, not just emptied, by tests that restart: index 0 is then the first upload since.
 */
let calls: Call[] = [];
const upload = vi.spyOn(ostrel, 'uploadFile').mockImplementation(
  ({ name, size }, options = {}) =>
    new Promise((resolve, reject) => {
      // What a test passes wins over the defaults. The id still comes from the name that was sent,
      // so `server b.png` keeps `f_b.png`.
      const end = (info: Partial<FileInfo>) =>
        resolve({ id: `f_${name}`, name, mime: 'image/png', size, kind: 'image', ...info });
      calls.push({ name, options, end, fail: reject });
    }),
);
const deleted = vi.spyOn(ostrel, 'deleteFile').mockResolvedValue({});

// `uploads` follows draft moves by itself, `moveCutOff` has to be subscribed. Without this, files
// stored under `new-1` would not come up in `chat`.
onDraftMove(moveCutOff);

const DRAFT = 'chat';
const picked = (name: string, size = 10) => ({ uri: `file:///${name}`, name, size, mime: 'image/png' });
const shown = () => attachmentsOf(DRAFT).map(({ name, status, error }) => error ?? `${name} ${status}`);
const keyOf = (name: string) => attachmentsOf(DRAFT).find((item) => item.name === name)?.key ?? '';
/**
 * A timer fires after the promise callbacks already queued, so the line has moved up by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

beforeEach(() => {
  // This empties only what was added since the start. Finished files still stand in the draft, so
  // the loop below removes them there.
  endUploads();
  for (const { key } of attachmentsOf(DRAFT)) removeAttachment(DRAFT, key);
  calls = [];
  upload.mockClear();
  beginAccount();
  setOnline(true);
});

test('files go up at once, side by side, and stand in the draft when they are there', async () => {
  addPicked(DRAFT, [picked('a.png'), picked('b.png')]);
  calls[0]?.options.onProgress?.(4, 10);
  // Comes within 120 ms of the first report and isn't the last byte, so it is skipped and `sent`
  // stays at 4.
  calls[0]?.options.onProgress?.(5, 10);
  expect(attachmentsOf(DRAFT)[0]).toMatchObject({ status: 'uploading', sent: 4 });
  calls[1]?.end({ name: 'server b.png' });
  await settled();
  expect(shown()).toEqual(['a.png uploading', 'server b.png done']);
  expect(calls[0]?.options.sessionId).toBe('chat');
  expect((await readDraftFiles(DRAFT)).map(({ id }) => id)).toEqual(['f_b.png']);

  // After a restart, the draft alone is left.
  endUploads();
  expect(calls[0]?.options.signal?.aborted).toBe(true);
  expect(shown()).toEqual(['server b.png done']);
});

test('two files go up at a time, and one that nobody waits for any more never does', async () => {
  const names = ['a', 'b', 'removed', 'c', 'late'];
  addPicked(
    DRAFT,
    names.map((name) => picked(name)),
  );
  const sent = () => calls.map(({ name }) => name).join(' ');
  expect(sent()).toBe('a b');
  removeAttachment(DRAFT, keyOf('removed'));
  // Frees one of the two places. `removed` has left the line already, so `c` is next.
  calls[0]?.fail(new TypeError('Network request failed'));
  await settled();
  expect(sent()).toBe('a b c');
  // Giving up `b` and `c` frees both places, but the line moves up only a moment later, when
  // `late` has been given up too.
  takeAttachments(DRAFT);
  await settled();
  expect(sent()).toBe('a b c');
});

test('pages stay in their order after a restart, whichever was there first', async () => {
  addStored(DRAFT, [{ id: 'f_old', name: 'old.pdf', mime: '', size: 1, kind: 'pdf' }]);
  addPicked(DRAFT, [picked('p1'), picked('p2'), picked('p3')]);
  calls[1]?.end({});
  await settled();
  // The account must end before the uploads do. Otherwise emptying the store would also strike
  // `p1` and `p3` from what is kept for the next start.
  endAccount();
  endUploads();
  beginAccount();
  calls = [];
  await resumeUploads();
  // `p1` was stored with `f_p2` as the file it stands before, so it goes back in front of it; `p3`
  // had none behind it and goes to the end.
  expect(shown()).toEqual(['old.pdf done', 'p1 uploading', 'p2 done', 'p3 uploading']);
  // `p3` finishes before `p1` here, so the order can't come from who was first.
  for (const call of calls.reverse()) {
    call.end({});
    await settled();
  }
  endUploads();
  expect(shown()).toEqual(['old.pdf done', 'p1 done', 'p2 done', 'p3 done']);
});

test.each([
  [new OstrelApiError(413, 'x', ''), 'This file is too large.'],
  [new OstrelApiError(507, 'x', ''), 'Your storage is full. Remove some files and retry.'],
  [new OstrelApiError(403, 'x', ''), 'Your session expired. Sign in again and retry.'],
  [new OstrelApiError(403, 'guest', 'Guests can’t add files.'), 'Guests can’t add files.'],
  [new TypeError('Network request failed'), "Couldn't upload. Check your connection and retry."],
])('%s says what to do', async (error, text) => {
  addPicked(DRAFT, [picked('a.png')]);
  calls[0]?.fail(error);
  await settled();
  expect(shown()).toEqual([text]);
});

test('a file waits for a Ruvo that wakes up, and goes by itself', async () => {
  // Lets the test run the retry itself instead of waiting 5000 ms.
  const after = vi.spyOn(clock, 'after');
  addPicked(DRAFT, [picked('a.png')]);
  calls[0]?.fail(new OstrelApiError(503, 'instance_asleep', ''));
  await settled();
  expect(attachmentsOf(DRAFT)).toMatchObject([{ status: 'uploading', waits: 'Waking…' }]);
  // Nor does it fail for a moment without a connection.
  setOnline(false);
  // Offline, the retry only sets another timer. That is why the callback is fetched anew below,
  // where it starts the second call.
  after.mock.lastCall?.[1]();
  setOnline(true);
  after.mock.lastCall?.[1]();
  expect(attachmentsOf(DRAFT)).toMatchObject([{ status: 'uploading', waits: 'Waking…' }]);
  calls[1]?.end({});
  await settled();
  expect(shown()).toEqual(['a.png done']);
});

test('a failed upload can be tried again, and is once there is a signal; a refused file cannot', async () => {
  setOnline(false);
  addPicked(DRAFT, [picked('a.png'), picked('setup.exe'), picked('empty.txt', 0)]);
  const refused = ["Programs and installers can't be attached.", 'This file is empty.'];
  expect(shown()).toEqual(["You're offline. Retry when you're back online.", ...refused]);
  const retryAll = () => attachmentsOf(DRAFT).forEach(({ key }) => void retryUpload(key));
  // Each failure offline listens for the signal. This retry replaces the item, so the first
  // listener no longer knows it and only the second uploads: one call, not two.
  retryAll();
  setOnline(true);
  await settled();
  expect(calls.map(({ name }) => name)).toEqual(['a.png']);
  expect(shown()).toEqual(['a.png uploading', ...refused]);

  // A full storage is no matter of connection, so nothing listens for a signal and only a retry by
  // hand starts the second call.
  calls[0]?.fail(new OstrelApiError(507, 'x', ''));
  await settled();
  setOnline(false);
  setOnline(true);
  await settled();
  expect(calls).toHaveLength(1);
  retryAll();
  expect(calls).toHaveLength(2);
  expect(shown()).toEqual(['a.png uploading', ...refused]);
});

test('a removed file leaves the draft, and its upload changes nothing any more', async () => {
  addStored(DRAFT, [{ id: 'f_old', name: 'old.pdf', mime: '', size: 1, kind: 'pdf' }]);
  addPicked(DRAFT, [picked('a.png')]);
  removeAttachment(DRAFT, keyOf('old.pdf'));
  removeAttachment(DRAFT, keyOf('a.png'));
  expect(calls[0]?.options.signal?.aborted).toBe(true);
  calls[0]?.end({});
  await settled();
  expect(shown()).toEqual([]);
  expect(await readDraftFiles(DRAFT)).toEqual([]);
});

test('a file that was uploaded for nothing is deleted, and none that a message may have', async () => {
  // Clearing up after earlier tests may have deleted files as well.
  deleted.mockClear();
  addPicked(DRAFT, [picked('a.png'), picked('sent.png')]);
  for (const call of calls) call.end({});
  await settled();
  // A restart leaves the draft alone.
  endUploads();
  // The key is looked up again because a file read from the draft has another one than when it was
  // picked.
  removeAttachment(DRAFT, keyOf('a.png'));
  const taken = takeAttachments(DRAFT);
  await sendDraft(DRAFT, async () => {});
  // It must come back without its `unsent` mark, or removing it would delete a file that the
  // message holds.
  addStored(DRAFT, taken);
  removeAttachment(DRAFT, keyOf('sent.png'));
  await settled();
  expect(deleted.mock.calls).toEqual([['f_a.png']]);
});

test('what is finished goes with the message, a picture with its place on the phone', async () => {
  addPicked(DRAFT, [picked('a.png'), picked('late.png')]);
  calls[0]?.end({});
  await settled();
  writeDraft(DRAFT, 'Look');
  const files = takeAttachments(DRAFT);
  await sendDraft(DRAFT, async () => {});
  expect(files).toMatchObject([{ id: 'f_a.png', local: 'file:///a.png' }]);
  expect(shown()).toEqual([]);
});

test('uploads follow their draft into another chat', async () => {
  addPicked('new', [picked('a.png')]);
  // The upload knows only its key, so `finish` finds the file under whichever draft holds it by
  // then.
  adoptDraft(DRAFT);
  calls[0]?.end({});
  await settled();
  expect(shown()).toEqual(['a.png done']);
  expect(await readDraftFiles('new')).toEqual([]);
});

test('a browser asks before it loses a file that is on its way, or could be', async () => {
  const blob = new Blob(['a']);
  addPicked(DRAFT, [{ ...picked('setup.exe'), blob }]);
  expect(isHeld).toBe(false);
  addPicked(DRAFT, [{ ...picked('a.png'), blob }]);
  // The failed file could still be retried, and its bytes exist only in this page, so the page
  // stays held. `setup.exe` was refused and doesn't count.
  calls[0]?.fail(new TypeError('Network request failed'));
  await settled();
  expect(isHeld).toBe(true);
  retryUpload(keyOf('a.png'));
  calls[1]?.end({});
  await settled();
  expect(isHeld).toBe(false);
});

test('what is still being chosen follows the draft, and nobody into another account', async () => {
  // Does nothing until the picker runs, so `pickFor` has to call the picker before it first waits.
  let choose = (_: PickedFile[]) => {};
  const picker = () => new Promise<PickedFile[]>((resolve) => (choose = resolve));
  const picking = pickFor('new-1', picker);
  giveDraft({ from: 'new-1', to: DRAFT });
  choose([picked('a.png')]);
  expect(await picking).toBe(true);
  expect(shown()).toEqual(['a.png uploading']);

  const late = pickFor(DRAFT, picker);
  // `pickFor` holds the signal of the account it began under. That one stays aborted although a
  // new account begins.
  endAccount();
  beginAccount();
  choose([picked('b.png')]);
  await late;
  expect(shown()).toEqual(['a.png uploading']);
});

test('what was chosen or on its way when the phone ended the app comes into its draft', async () => {
  addPicked('new-1', [picked('a.png'), picked('gone.png')]);
  void pickFor('new-1', () => new Promise(() => {}));
  await settled();
  // The app begins anew, with what it has stored.
  endAccount();
  endUploads();
  beginAccount();
  calls = [];
  // By then the chat has its id, and somebody has attached more.
  giveDraft({ from: 'new-1', to: DRAFT });
  addPicked(DRAFT, [picked('b.png')]);
  await resumeUploads();
  // `b.png` and `a.png` fill both places, so `camera.jpg` begins only once this one is done.
  calls[0]?.end({});
  await settled();
  expect(calls.map(({ name }) => name)).toEqual(['b.png', 'a.png', 'camera.jpg']);
  expect(calls.map(({ options }) => options.sessionId)).toEqual([DRAFT, DRAFT, DRAFT]);
  // The app may only have been away: files already in the row aren't added twice, so there are
  // still three calls.
  await resumeUploads();
  expect(calls).toHaveLength(3);
});
