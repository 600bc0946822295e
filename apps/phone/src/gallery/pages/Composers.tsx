/*
 * Shows the message composer empty, with drafts of different shapes and during a reply, and then
 * rows of attached files. The drafts don't go in as props: an effect writes them to the draft
 * store, and each composer is tied to its draft by draftKey. Sending, stopping, retrying and
 * removing do nothing.
 */
import { useEffect } from 'react';
import type { PendingAttachment } from '#/features/chat/attachments/pending-attachment';
import { AttachmentRow } from '#/features/chat/composer/AttachmentRow';
import { Composer } from '#/features/chat/composer/Composer';
import { Specimen } from '#/gallery/Specimen';
import { writeDraft } from '#/state/outbox/drafts';

const nothing = () => {};
const send = async () => {};

/**
 * Each key is a specimen title and a draft key at once, so keys must be unique and must not be
 * 'empty' or 'streaming', which the other two composers use.
 */
const TEXTS = {
  'One line': 'Where do we meet?',
  'Many lines':
    'Dear Robin,\n\nthe train is late again. Could you wait at the café by the station? I bring the tickets.\n\nSee you soon!\nAlex',
  'In Arabic': 'هل يمكنك حجز القطار الليلي إلى هامبورغ؟',
};

/**
 * Describes a finished upload unless the extra fields, spread last, say otherwise. The name is the
 * key, so file names must differ.
 */
const file = (name: string, more: Partial<PendingAttachment> = {}): PendingAttachment => ({
  key: name,
  uri: '',
  name,
  size: 240_000,
  mime: '',
  kind: 'other',
  status: 'done',
  sent: 0,
  ...more,
});

/**
 * The page splits this list at index 3: uploads in one row, the failure and the warning in the
 * other. The letter has sent 90,000 of 240,000 bytes, or 37.5 %; the table has sent everything but
 * still counts as uploading.
 */
const FILES = [
  file('Tickets.pdf'),
  file('A very long name of a very long letter.docx', { status: 'uploading', sent: 90_000 }),
  file('Table.xlsx', { status: 'uploading', sent: 240_000 }),
  file('Holiday.mov', { status: 'error', error: "Couldn't upload. Check your connection and retry." }),
  file('Photo.pdf', { warning: { ext: 'pdf', expected: 'pdf', actual: 'image' } }),
];

export function Composers() {
  // Effects run after the first commit, so the composers are already mounted when their drafts are
  // written.
  useEffect(() => {
    for (const [key, text] of Object.entries(TEXTS)) writeDraft(key, text);
  }, []);
  return (
    <>
      <Specimen title="Nothing written yet" bare>
        <Composer chat="new" draftKey="empty" onSend={send} onStop={nothing} />
      </Specimen>
      {Object.keys(TEXTS).map((key) => (
        <Specimen key={key} title={key} bare>
          <Composer chat="new" draftKey={key} onSend={send} onStop={nothing} />
        </Specimen>
      ))}
      <Specimen title="While a reply runs" bare>
        <Composer streaming chat="new" draftKey="streaming" onSend={send} onStop={nothing} />
      </Specimen>
      <Specimen title="Files">
        <AttachmentRow items={FILES.slice(0, 3)} retry={nothing} remove={nothing} />
        <AttachmentRow items={FILES.slice(3)} retry={nothing} remove={nothing} />
      </Specimen>
    </>
  );
}
