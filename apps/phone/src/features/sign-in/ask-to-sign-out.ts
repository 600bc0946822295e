/*
 * Warns of what signing out deletes, and resolves to the answer given in the dialog. Two lookups
 * in storage and the kept changes decide which names join the list, and an empty list leaves the
 * second sentence out.
 */
import { confirm } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { comma, sentences } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';
import { changesReady, unsentChanges } from '#/state/records/kept-changes';
import { trustDocuments } from '#/state/storage/trust-stores';

/**
 * A failed lookup counts as nothing stored, so it can't reject the Promise.all below.
 */
const isStored = (names: RegExp) => trustDocuments.holds(names).catch(() => false);

/** Signing out costs what is only on this device: nobody does it without having been told. */
export async function askToSignOut(): Promise<boolean> {
  // The third result is dropped: changesReady is awaited so that unsentChanges can be read
  // synchronously afterwards.
  const [hasReminders, hasHomework] = await Promise.all([
    isStored(/^morvane\.places\.reminders\./),
    isStored(/^ostrel\.drafts\.homework\./),
    changesReady(),
  ]);
  const things = [
    hasReminders && tr('place reminders'),
    hasHomework && tr('homework photos'),
    unsentChanges().length > 0 && tr('changes that wait for signal, such as a new appointment'),
  ]
    .filter(Boolean)
    .join(comma());
  const message = sentences(
    tr(
      'This device will need to sign in again. Drafts and messages that wait to be sent are deleted from this device.',
    ),
    things && trf('Also deleted: {things}.', { things }),
  );
  return confirm({ title: 'Sign out?', message: verbatim(message), action: 'Sign out', destructive: true });
}
