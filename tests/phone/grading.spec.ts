/*
 * Approves six graded answers one by one on a signed-in phone, exports them as CSV and then signs
 * out. The export has to appear among the kept files first, so that its absence at the end proves
 * a removal.
 */
import { SPELLING_ID } from '@ruvo/local-service/learning/homework';
import { expect, signIn, signOut, test } from './app';
import { sleep } from './device/running-app';

test('grades leave the phone as a file, and are gone with the account', async ({ start }) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink(`ruvo://learn/grade/${SPELLING_ID}`);
  for (let reviewed = 0; reviewed < 6; reviewed++) {
    // Waiting for “0 of 6” up to “5 of 6” keeps a press from coming before the previous approval
    // has counted.
    await phone.see(`${reviewed} of 6 answers reviewed`);
    // Nobody approves at first sight.
    await sleep(400);
    await phone.press('Approve & next', 'button');
  }
  await phone.see('Everything is reviewed.');
  await phone.press('Export CSV', 'button');
  const exported = async () => (await phone.kept()).files?.filter(([path]) => path.endsWith('.csv'));
  const path = expect.stringMatching(/\/exports\/\d+\/Spelling%20test\.csv$/);
  // By its first three bytes, Excel knows the letters.
  await expect.poll(exported).toEqual([[path, expect.stringMatching(/^\xEF\xBB\xBF\w/)]]);
  await phone.press('Close', 'button');
  await signOut(phone);
  // `files` is optional, and undefined would not equal an empty list, so the phone must still
  // report its files here.
  expect(await exported()).toEqual([]);
});
