/*
 * Pins the rules for attaching files: what is refused, when a message may go, how progress reads,
 * and which names picked and cached files get. The progress and sending tests share three sample
 * uploads, one for each status.
 */
import { expect, test } from 'vitest';
import { attachProblem, canSend, finishing, MAX_UPLOAD_BYTES, uploadPct } from './attach-rules';
import { cacheName } from './cache-name';
import { mismatchText } from './mismatch-text';
import { pickedName } from './picked-name';

// The name is checked before the size, so an empty setup.EXE is called a program, not an empty
// file. The limit itself is allowed; one byte more is refused, though rounding shows both sizes as
// 512 MB.
test.each([
  ['setup.EXE', 0, "Programs and installers can't be attached."],
  ['run.sh', 10, "Programs and installers can't be attached."],
  ['a.txt', 0, 'This file is empty.'],
  ['a.txt', MAX_UPLOAD_BYTES, null],
  ['a.txt', MAX_UPLOAD_BYTES + 1, 'Files can be up to 512 MB. This one is 512 MB.'],
])('%s of %d bytes: %s', (name, size, problem) => {
  expect(attachProblem({ name, size })).toBe(problem);
});

const done = { status: 'done', size: 10, sent: 10 } as const;
/**
 * All bytes are sent but not confirmed, so this one still holds the message back and stays at 99
 * percent.
 */
const uploading = { status: 'uploading', size: 10, sent: 10 } as const;
const failed = { status: 'error', size: 10, sent: 4 } as const;

test.each([
  [' \n', [], false, false],
  ['hi', [], false, true],
  ['', [done], false, true],
  ['hi', [done, uploading], false, false],
  ['hi', [failed], false, false],
  ['hi', [done], true, false],
])('%j with %j, blocked: %s, may go: %s', (text, items, blocked, may) => {
  expect(canSend(text, items, blocked)).toBe(may);
});

// 4 of 10 bytes read as 40. The empty upload gives 0 instead of dividing by zero, and doesn't
// count as finishing.
test('an upload is whole when the server says so', () => {
  const empty = { ...uploading, size: 0, sent: 0 };
  expect([done, uploading, failed, empty].map(uploadPct)).toEqual([100, 99, 40, 0]);
  expect([done, uploading, failed, empty].map(finishing)).toEqual([false, true, false, false]);
});

test('a file that is not what its name says gets a warning', () => {
  expect(mismatchText({ ext: 'png', actual: 'pdf' })).toEqual({
    short: 'Doesn’t look like a PNG',
    text: 'This file is named .png but contains a PDF. Ruvo may not be able to read it as a PNG.',
  });
});

/**
 * A name that is only a UUID tells a person nothing, so the rows below expect a kind and a time in
 * its place.
 */
const UUID = '0B1C2D3E-0000-4000-8000-ABCDEF012345';
const photo = { uri: `file:///tmp/${UUID}.JPG` };

test.each([
  [{ ...photo, fileName: ' a.png ' }, 'a.png'],
  [{ ...photo, fileName: null, name: 'b.png' }, 'b.png'],
  [{ ...photo, fileName: '', name: 'b.png' }, 'photo-20300102-030405.jpg'],
  [{ uri: 'content://media/My%20scan.pdf?x=1.y' }, 'My scan.pdf'],
  [{ uri: 'file:///tmp/100%.heic' }, '100%.heic'],
  [{ ...photo, mimeType: 'video/quicktime' }, 'video-20300102-030405.mov'],
  [{ uri: 'content://media/17' }, 'photo-20300102-030405.jpg'],
])('%j is named %s', (item, name) => {
  // The constructor takes local time and counts months from 0, so the names must show 2 January in
  // local time, whatever the zone.
  expect(pickedName(item, new Date(2030, 0, 2, 3, 4, 5).getTime())).toBe(name);
});

// Length is limited twice: 120 UTF-16 units and 255 bytes. The Thai letter takes three bytes, so
// 85 of them fill 255. An emoji takes two units and would straddle the 120th, so it goes as a
// whole and 119 letters remain.
test.each([
  ['a/b:c.txt', 'a_b_c.txt'],
  ['..', 'file'],
  [' ..', 'file'],
  ['. . a\\b ', 'a_b'],
  ['.thumb', 'thumb'],
  ['x'.repeat(130), 'x'.repeat(120)],
  ['ก'.repeat(100), 'ก'.repeat(85)],
  [`${'x'.repeat(119)}😀`, 'x'.repeat(119)],
])('%j is kept as %j', (name, kept) => {
  expect(cacheName(name)).toBe(kept);
});
