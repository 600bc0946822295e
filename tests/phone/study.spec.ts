/*
 * Checks two learning journeys: exporting notes as a PDF, and joining a class with a code.
 */
import { NOTES_ID } from '@ruvo/local-service/learning/material';
import { expect, signIn, test } from './app';

test('notes leave the phone as a PDF, named for what they are about', async ({ start }) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink(`ruvo://learn/notes/${NOTES_ID}`);
  await phone.see('Detailed notes');
  await phone.press('Export PDF', 'button');
  // Cuts off everything up to the cache folder, whose place is of no interest here. The name stays
  // encoded, with `%20` for each space.
  const files = async () => (await phone.kept()).files?.map(([path]) => path.replace(/.*\/cache\//, ''));
  await expect.poll(files).toEqual(['exports/1/Forces%20in%20three%20laws.pdf']);
});

test('a link leads to a class, and its code into it', async ({ start }) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink('ruvo://learn/join');
  await phone.type('Class code', 'k7q2-mxp9');
  await phone.press('Join class', 'button');
  await phone.see('Chemistry for everybody');
  // Back leads to the chats, not to the form for the code.
  await phone.back();
  await phone.see('Recent chats');
});
