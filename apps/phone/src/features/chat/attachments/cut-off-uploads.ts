// The app may end while files are on their way into a draft. On a phone, they go up again at the next start: who attached them
// counts on their being there. Browsers let nobody read a picked file again, so they ask before the page goes.

import { attachProblem } from '@ruvo/client/files/attach-rules';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { choosingFor, moveChoice, takeChoice } from '#/features/shared/cut-off-choice';
import { askToClose } from '#/platform/ask-to-close';
import { localSize } from '#/platform/local-file';
import type { PickedFile } from '#/platform/picked-file';
import { accountSignal } from '#/state/account/account-signal';
import { type Move, onDraftMove, readDraftFiles } from '#/state/outbox/drafts';
import { ownOf } from '#/state/storage/kept-by-key';
import { trustDocuments } from '#/state/storage/trust-stores';
import type { PendingAttachment } from './pending-attachment';
import { addPicked, type PlacedFile, uploads } from './uploads';

/** By draft. */
type Waiting = Readonly<Record<string, readonly PlacedFile[]>>;

const waiting = trustDocuments.document<Waiting>('ostrel.drafts.uploads.v1', {
  parse: (stored) => recordOf(stored) as Waiting,
});

const waitingIn = (added: readonly PendingAttachment[] = []): PlacedFile[] =>
  added.flatMap(({ info, blob, uri, name, size, mime }, place) => {
    if (info || blob || !uri) return [];
    return { uri, name, size, mime, before: added.slice(place).find((other) => other.info)?.info?.id };
  });

/** What an earlier start has left there, and hasn't gone up again yet, stays. */
function replace(draft: string, before: readonly PickedFile[], after: readonly PickedFile[]) {
  const changed = new Set([...before, ...after].map(({ uri }) => uri));
  void waiting.change((all) => {
    const { [draft]: _, ...others } = all;
    const kept = ownOf(all, draft) ?? [];
    const files = [...kept.filter(({ uri }) => !changed.has(uri)), ...after];
    return files.length > 0 ? { ...others, [draft]: files } : others;
  });
}

const placesOf = (files: readonly PickedFile[]) => files.map(({ uri }) => uri).join('\n');

uploads.subscribe((all, before) => {
  // What belongs to a sign-in that was lost waits for its user.
  if (accountSignal().aborted) return;
  for (const draft of new Set([...before.keys(), ...all.keys()])) {
    if (all.get(draft) === before.get(draft)) continue;
    const [files, filesBefore] = [waitingIn(all.get(draft)), waitingIn(before.get(draft))];
    if (placesOf(files) !== placesOf(filesBefore)) replace(draft, filesBefore, files);
  }
});

let letClose: (() => void) | undefined;

uploads.subscribe((all) => {
  const isMissing = (item: PendingAttachment) => item.blob && !item.info && !attachProblem(item);
  const wouldLose = [...all.values()].some((added) => added.some(isMissing));
  if (wouldLose === Boolean(letClose)) return;
  letClose?.();
  letClose = wouldLose ? askToClose() : undefined;
});

/** What the next start would bring into a draft follows that into another chat. */
export function moveCutOff({ from, to }: Move) {
  moveChoice('draft', from, to);
  void waiting.change((all) => {
    const { [from]: moved, ...others } = all;
    return moved ? { ...others, [to]: [...(others[to] ?? []), ...moved] } : all;
  });
}

/**
 * What is chosen comes into the draft wherever that is by then, and even if the phone ends the app meanwhile. Gives whether
 * anything was.
 */
export async function pickFor(draft: string, pick: () => Promise<PickedFile[]>): Promise<boolean> {
  const account = accountSignal();
  let place = draft;
  const end = onDraftMove(({ from, to }) => {
    if (from === place) place = to;
  });
  try {
    const files = await choosingFor({ kind: 'draft', id: draft }, pick);
    if (!account.aborted) addPicked(place, files);
    return files.length > 0;
  } finally {
    end();
  }
}

/** The app may only have been away: what goes up already isn't touched. */
export async function resumeUploads() {
  const account = accountSignal();
  await Promise.all([waiting.ready(), readDraftFiles('')]);
  if (account.aborted) return;
  for (const [draft, files] of Object.entries(waiting.view.getState())) {
    const here = new Set(
      uploads
        .getState()
        .get(draft)
        ?.map(({ uri }) => uri),
    );
    const left = files.filter(({ uri }) => !here.has(uri));
    if (left.length === 0) continue;
    replace(draft, left, []);
    // The system may have cleared some away.
    addPicked(
      draft,
      left.filter(({ uri }) => localSize(uri) > 0),
    );
  }
  await takeChoice('draft', addPicked);
}
