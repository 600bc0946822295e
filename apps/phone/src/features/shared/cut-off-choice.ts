// Android may end the app while its photos are open. What is chosen there comes at the next start, to what it was meant for.

import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { choiceLeftBehind } from '#/platform/file-pickers';
import type { PickedFile } from '#/platform/picked-file';
import { accountSignal } from '#/state/account/account-signal';
import { trustDocuments } from '#/state/storage/trust-stores';

/** What a picker is open for. */
export interface Place {
  kind: 'draft' | 'homework' | 'laptop';
  id: string;
}

const asking = trustDocuments.document<Place | null>('ostrel.drafts.asking.v1', {
  parse: (stored) => (isText(recordOf(stored).id) ? (stored as Place) : null),
});

/** Remembers what the picker is open for until something is chosen. */
export async function choosingFor<Chosen>(place: Place, pick: () => Promise<Chosen>): Promise<Chosen> {
  void asking.change(() => place);
  try {
    return await pick();
  } finally {
    void asking.change(() => null);
  }
}

/** What it was open for has another id. */
export const moveChoice = (kind: Place['kind'], from: string, to: string) =>
  void asking.change((place) => (place?.kind === kind && place.id === from ? { kind, id: to } : place));

/** Gives `take` what was chosen for something of this kind when the app ended. */
export async function takeChoice(kind: Place['kind'], take: (id: string, files: PickedFile[]) => unknown) {
  const account = accountSignal();
  await asking.ready();
  const place = asking.view.getState();
  if (place?.kind !== kind) return;
  const files = await choiceLeftBehind().catch(() => []);
  if (account.aborted) return;
  void asking.change(() => null);
  if (files.length > 0) await take(place.id, files);
}
