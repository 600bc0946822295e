// A phone may end the app while files are on their way into a draft. They go up again at the next start: who attached them
// counts on their being there. Browsers let nobody read a picked file again, so there is nothing to keep.

import { recordOf } from '@ruvo/protocol/values/json-record';
import { choiceLeftBehind } from '#/platform/file-pickers';
import { localSize } from '#/platform/local-file';
import type { PickedFile } from '#/platform/picked-file';
import { accountSignal } from '#/state/account/account-signal';
import { draftKey } from '#/state/outbox/drafts';
import { trustDocuments } from '#/state/storage/trust-stores';
import type { PendingAttachment } from './pending-attachment';
import { addPicked, uploads } from './uploads';

/** By draft. */
type Waiting = Readonly<Record<string, readonly PickedFile[]>>;

const waiting = trustDocuments.document<Waiting>('ostrel.drafts.uploads.v1', {
  parse: (stored) => recordOf(stored) as Waiting,
});

const waitingIn = (added: readonly PendingAttachment[] = []): PickedFile[] =>
  added
    .filter(({ info, blob, uri }) => !info && !blob && uri)
    .map(({ uri, name, size, mime }) => ({ uri, name, size, mime }));

const keep = (draft: string, files: readonly PickedFile[]) =>
  void waiting.change(({ [draft]: _, ...others }) =>
    files.length > 0 ? { ...others, [draft]: files } : others,
  );

const placesOf = (files: readonly PickedFile[]) => files.map(({ uri }) => uri).join('\n');

uploads.subscribe((all, before) => {
  // What belongs to a sign-in that was lost waits for its user.
  if (accountSignal().aborted) return;
  for (const draft of Object.keys({ ...before, ...all })) {
    if (all[draft] === before[draft]) continue;
    const files = waitingIn(all[draft]);
    if (placesOf(files) !== placesOf(waitingIn(before[draft]))) keep(draft, files);
  }
});

/** The chat whose draft it is; null while that doesn't exist. */
const chatOf = (draft: string) =>
  draft === draftKey() || draft.startsWith('new-') ? null : draft.replace(/\/.*/, '');

/** The draft for which a picker is open. */
const asking = trustDocuments.document<string | null>('ostrel.drafts.asking.v1', {
  parse: (stored) => (typeof stored === 'string' ? stored : null),
});

/** What is chosen for the draft comes into it even if the phone ends the app meanwhile. */
export async function pickFor(draft: string, pick: () => Promise<PickedFile[]>): Promise<PickedFile[]> {
  void asking.change(() => draft);
  try {
    return await pick();
  } finally {
    void asking.change(() => null);
  }
}

/** The app may only have been away: what goes up already isn't touched. */
export async function resumeUploads() {
  const account = accountSignal();
  await waiting.ready();
  const { before: asked } = await asking.change(() => null);
  const chosen = await choiceLeftBehind().catch(() => []);
  if (account.aborted) return;
  for (const [draft, files] of Object.entries(waiting.view.getState())) {
    const here = new Set(uploads.getState()[draft]?.map(({ uri }) => uri));
    // The system may have cleared some away.
    const left = files.filter(({ uri }) => !here.has(uri) && localSize(uri) > 0);
    if (left.length > 0) addPicked(draft, chatOf(draft), left);
    else if (here.size === 0) keep(draft, []);
  }
  if (asked !== null && chosen.length > 0) addPicked(asked, chatOf(asked), chosen);
}
