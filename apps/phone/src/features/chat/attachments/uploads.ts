// Files on their way into the drafts of chats. They go on while their chat isn't on screen. A finished one stands in the draft,
// which outlives the app.

import { isInstanceUnavailable, isNetworkError, isRefusal, isWaking } from '@ruvo/client/calls/errors';
import { attachProblem } from '@ruvo/client/files/attach-rules';
import { createStore } from 'zustand/vanilla';
import { tr } from '#/i18n/lookup';
import { forgetAddresses } from '#/platform/blob-addresses';
import { clock } from '#/platform/clock';
import { rangeReader } from '#/platform/local-file';
import type { PickedFile } from '#/platform/picked-file';
import { accountSignal } from '#/state/account/account-signal';
import { writtenMessage } from '#/state/connection/friendly';
import { isOnline, subscribeOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { onceAnswered } from '#/state/connection/sure';
import { changeDraftFiles, draftFiles, draftKey, onDraftMove } from '#/state/outbox/drafts';
import { asSent, type StoredFile } from '#/state/outbox/outbox-rules';
import {
  attachmentsIn,
  type PendingAttachment,
  pickedAttachment,
  storedAttachment,
} from './pending-attachment';

type Added = readonly PendingAttachment[];

/** What was added since the app started, by draft. */
export const uploads = createStore<ReadonlyMap<string, Added>>(() => new Map());

const running = new Map<string, AbortController>();

const change = (draft: string, update: (added: Added) => Added) =>
  uploads.setState((all) => new Map(all).set(draft, update(all.get(draft) ?? [])), true);

/** A draft may have moved to another chat while its files are on their way. */
function find(key: string): [draft: string, item: PendingAttachment] | null {
  for (const [draft, added] of uploads.getState()) {
    const item = added.find((one) => one.key === key);
    if (item) return [draft, item];
  }
  return null;
}

function update(key: string, fields: Partial<PendingAttachment>) {
  const [draft] = find(key) ?? [];
  if (draft === undefined) return;
  change(draft, (added) => added.map((item) => (item.key === key ? { ...item, ...fields } : item)));
}

export interface PlacedFile extends PickedFile {
  /** The file of the draft before which it stands. */
  before?: string;
}

export function addPicked(draft: string, files: PlacedFile[]) {
  const items = files.map(pickedAttachment);
  const row = attachmentsOf(draft);
  for (const [index, item] of items.entries()) {
    const place = row.findIndex(({ info }) => info && info.id === files[index]?.before);
    row.splice(place < 0 ? row.length : place, 0, item);
  }
  change(draft, () => row);
  for (const item of items) if (item.status === 'uploading') upload(item);
}

export function addStored(draft: string, files: readonly StoredFile[]) {
  const drafted = new Set(draftFiles(draft).map(({ id }) => id));
  const fresh = files.filter(({ id }) => !drafted.has(id));
  const ids = new Set(fresh.map(({ id }) => id));
  changeDraftFiles(draft, (all) => [...all, ...fresh]);
  change(draft, (added) => [
    ...added.filter(({ info }) => !info || !ids.has(info.id)),
    ...fresh.map(storedAttachment),
  ]);
}

/** What a composer shows of a draft now. */
export const attachmentsOf = (draft: string) =>
  attachmentsIn(draftFiles(draft), uploads.getState().get(draft));

/** The server forgets what was only uploaded for this draft. Whatever a message may have stays there. */
export function removeAttachment(draft: string, key: string) {
  const info = attachmentsOf(draft).find((item) => item.key === key)?.info;
  const stored = draftFiles(draft).find(({ id }) => id === info?.id);
  running.get(key)?.abort();
  change(draft, (added) => added.filter((item) => item.key !== key));
  if (!stored) return;
  changeDraftFiles(draft, (files) => files.filter(({ id }) => id !== stored.id));
  if (stored.unsent) forget(stored);
}

const forget = ({ id }: StoredFile) => void onceAnswered(() => ostrel.deleteFile(id)).catch(() => {});

/** One that was refused when it was chosen stays refused. */
export function retryUpload(key: string) {
  const [, item] = find(key) ?? [];
  if (item?.status === 'error' && !attachProblem(item)) upload(item);
}

/** Hands out what is finished. It leaves the draft when the draft is sent. */
export function takeAttachments(draft: string): StoredFile[] {
  const items = attachmentsOf(draft);
  for (const { key } of items) running.get(key)?.abort();
  change(draft, () => []);
  return items.flatMap(({ info, kind, uri }) => {
    if (!info) return [];
    return asSent(kind === 'image' && uri ? { ...info, local: uri } : info);
  });
}

/** The account ends. */
export function endUploads() {
  for (const upload of running.values()) upload.abort();
  uploads.setState(new Map(), true);
  forgetAddresses();
}

onDraftMove(({ from, to }) =>
  uploads.setState((all) => {
    const others = [...all].filter(([draft]) => draft !== from);
    return new Map(others).set(to, [...(all.get(to) ?? []), ...(all.get(from) ?? [])]);
  }, true),
);

/** The chat whose draft it is; null while that doesn't exist. */
const chatOf = (draft = draftKey()) =>
  draft === draftKey() || draft.startsWith('new-') ? null : draft.replace(/\/.*/, '');

/** The chips needn't follow every chunk. */
const PROGRESS_MS = 120;

/** How often a file tries whether Ruvo is awake. */
const WAKING_MS = 5000;

/** More would share the connection, and each be given up as if it had that for itself. */
const AT_ONCE = 2;

/** The first go up, the others wait for their turn. */
const line = new Set<{ begin: () => Promise<void>; hasBegun?: boolean }>();

function moveUp() {
  for (const turn of [...line].slice(0, AT_ONCE)) {
    if (turn.hasBegun) continue;
    turn.hasBegun = true;
    void turn.begin();
  }
}

function upload(item: PendingAttachment) {
  const call = new AbortController();
  const account = accountSignal();
  running.set(item.key, call);
  update(item.key, { status: 'uploading', sent: 0, error: undefined });
  const turn = { begin: () => send(item, call, account).finally(leave) };
  async function leave() {
    line.delete(turn);
    // Those behind it may be given up in the same breath.
    await null;
    moveUp();
  }
  call.signal.addEventListener('abort', leave);
  line.add(turn);
  moveUp();
}

async function send(item: PendingAttachment, call: AbortController, account: AbortSignal) {
  const { key, uri, name, size, mime, blob } = item;
  const isOver = () => call.signal.aborted || account.aborted;
  const reader = rangeReader(uri);
  let shownAt = Number.NEGATIVE_INFINITY;
  try {
    if (isOver()) return;
    if (!isOnline()) return fail(key);
    const source = { name, size, mime, data: blob ?? reader.read };
    const info = await ostrel.uploadFile(source, {
      sessionId: chatOf(find(key)?.[0]),
      signal: call.signal,
      onContentCheck(warning) {
        if (!isOver()) update(key, { warning: warning ?? undefined });
      },
      onProgress(sent) {
        const now = clock.elapsed();
        // At 0 nobody knows yet whether Ruvo is awake.
        if (isOver() || sent === 0 || (sent < size && now - shownAt <= PROGRESS_MS)) return;
        shownAt = now;
        update(key, { sent, waits: undefined });
      },
    });
    if (!isOver()) finish(key, info);
  } catch (error) {
    if (isOver()) return;
    if (!isWaking(error)) return fail(key, error);
    update(key, { sent: 0, waits: isInstanceUnavailable(error) ? 'In line' : 'Waking…' });
    const tryAgain = () => {
      if (isOver()) return;
      if (isOnline()) upload(item);
      else clock.after(WAKING_MS, tryAgain);
    };
    clock.after(WAKING_MS, tryAgain);
  } finally {
    reader.close();
    if (running.get(key) === call && !find(key)?.[1].waits) running.delete(key);
  }
}

function finish(key: string, info: StoredFile) {
  const [draft, item] = find(key) ?? [];
  if (!draft || !item) return;
  const { name, mime, kind } = info;
  const row = attachmentsOf(draft);
  const behind = new Set(row.slice(row.indexOf(item)).map((other) => other.info?.id));
  // After a restart the draft alone tells their order, such as that of a letter's pages.
  changeDraftFiles(draft, (files) => [
    ...files.filter(({ id }) => !behind.has(id)),
    { ...info, unsent: true },
    ...files.filter(({ id }) => behind.has(id)),
  ]);
  update(key, { status: 'done', sent: item.size, waits: undefined, info, name, mime, kind });
}

function fail(key: string, error?: unknown) {
  update(key, { status: 'error', error: tr(reasonOf(error)), waits: undefined });
  if (isOnline() && !isNetworkError(error)) return;
  const failed = find(key)?.[1];
  // Nobody needs to press for each of ten pages once there is a signal again.
  const stop = subscribeOnline(() => {
    if (!isOnline()) return;
    stop();
    if (find(key)?.[1] === failed) retryUpload(key);
  });
}

function reasonOf(error: unknown): string {
  if (!isOnline()) return "You're offline. Retry when you're back online.";
  if (isRefusal(error, 413)) return 'This file is too large.';
  if (isRefusal(error, 507)) return 'Your storage is full. Remove some files and retry.';
  const said = isNetworkError(error) ? undefined : writtenMessage(error);
  if (said) return said;
  if (isRefusal(error, 401, 403)) return 'Your session expired. Sign in again and retry.';
  return "Couldn't upload. Check your connection and retry.";
}
