// Documents that hold what a person wrote. Several instances of the app (a browser's tabs) may share them, so each change
// is a function that is applied to the stored document under a lock, in the order in which the changes were made. Screens
// see a change at once, before it is stored.

import type { PeerHost } from '@ruvo/client/sign-in/peers';
import { parseJson } from '@ruvo/protocol/values/json-record';
import { createStore, type StoreApi } from 'zustand/vanilla';
import type { TextStore } from '#/platform/key-value-store';
import { keepSame } from '#/state/keep-same';
import { createLongTexts, documentOf } from './long-texts';

/** Changes a document's value. Returns the same value when nothing changes. It may run several times. */
type Update<T> = (value: T) => T;

interface Change<T> {
  before: T;
  after: T;
}

export interface StoredDocument<T> {
  /** The value as this instance sees it, with the changes that are still being stored. */
  view: Pick<StoreApi<T>, 'getState' | 'subscribe'>;
  /** Settles once the change is stored, or can't be, with the value before and after it. */
  change(update: Update<T>): Promise<Change<T>>;
  /** Settles once all changes made so far are stored, however long there is no room for them. */
  saved(): Promise<void>;
  /** Settles once the document has been read. */
  ready(): Promise<unknown>;
}

interface DocumentRules<T> {
  /** Reads a stored document; gives an empty one for anything else. */
  parse: (stored: unknown) => T;
  /** Repairs the stored value before a change is applied to it. */
  mend?: (value: T) => T | Promise<T>;
}

export interface DocumentHost {
  texts: Omit<TextStore, 'remove'>;
  peers: PeerHost;
  /** Asked when a write fails, which is then tried once more. */
  makeRoom: () => Promise<unknown>;
  /** Called when that fails too: changes are then lost with the app, unless a later write succeeds. */
  onUnsaved: () => void;
}

/** A document as the storage holds it. */
interface Stored<T> {
  text: string | null;
  value: T;
}

/** Changes of one document that are stored together. */
interface Batch<T> {
  updates: Update<T>[];
  /** What came of each. */
  done: Promise<Change<T>[]>;
}

/** What all documents have in common, whatever they hold. */
interface AnyDocument {
  forget(): void;
  ready(): Promise<unknown>;
  refresh(): void;
}

const SHARED_NAME = 'ostrel.documents';
const EMPTY = new Set(['null', '{}', '[]']);

export type Documents = ReturnType<typeof createDocuments>;

export function createDocuments({ texts, peers, makeRoom, onUnsaved }: DocumentHost) {
  const documents = new Map<string, AnyDocument>();
  /** Counts the clears. Changes that began before the last one are dropped. */
  let clears = 0;
  let allSaved = true;
  let hasLoaded = false;
  let last: Promise<unknown> = Promise.resolve();
  /** The last in line, until it begins. What changes the same document joins it: people type faster than phones store. */
  let open: object | null = null;

  /** Tells the other instances which document has changed. */
  const channel = peers.openChannel?.(SHARED_NAME, (key) => documents.get(String(key))?.refresh());

  /** Runs after everything that was passed before, and never while another instance runs something. */
  function inOrder<R>(run: () => Promise<R>): Promise<R> {
    const done = last.then(() => peers.exclusively?.(SHARED_NAME, run) ?? run());
    last = done.catch(() => {});
    return done;
  }

  function document<T>(key: string, { parse, mend }: DocumentRules<T>): StoredDocument<T> {
    let longTexts = createLongTexts(texts, key);
    const empty = (): Stored<T> => ({ text: null, value: parse(null) });
    let stored = empty();
    let unsaved: Update<T>[] = [];
    /** What was written instead of `stored` while there was no room for all of `unsaved`. */
    let rescued: string | null = null;
    /** Called after each write. */
    const onWritten = new Set<() => void>();
    let loaded: Promise<unknown> | undefined;
    let batch: Batch<T> | undefined;
    const view = createStore(() => stored.value);

    /** Updates the view, which tells its listeners only of real changes. */
    const show = () => view.setState(keepSame(view.getState(), applyAll(unsaved, stored.value)), true);

    /** Parses only what another instance has written, so that an unchanged value stays the same object. */
    async function read(): Promise<Stored<T>> {
      const text = await texts.get(key);
      if (text === stored.text || (text !== null && text === rescued)) return stored;
      return { text, value: parse(await longTexts.unpack(parseJson(text ?? ''))) };
    }

    /** Null when there is no room for all of the value. What finds room is safe then, should the app end. */
    async function write(value: T): Promise<Stored<T> | null> {
      const attempt = () => longTexts.write(value);
      let written = await attempt().catch(() => null);
      if (!written?.whole) {
        await Promise.allSettled([makeRoom(), longTexts.removeStrays()]);
        written = await attempt().catch(() => written);
      }
      if (!written) return null;
      channel?.postMessage(key);
      const { text, whole } = written;
      rescued = whole ? null : text;
      return whole ? { text, value } : null;
    }

    /** Stores the updates, and with them earlier ones that found no room. */
    async function store(updates: Update<T>[], clearsBefore: number): Promise<Change<T>[]> {
      const noChange = () => updates.map(() => ({ before: stored.value, after: stored.value }));
      // Null when the storage can't be read. Then nothing is written: it might replace what is there.
      const found = await read().catch(() => null);
      const { value } = found ?? stored;
      const mended = mend ? await mend(value) : value;
      if (clears !== clearsBefore) return noChange();

      const earlier = unsaved.slice(0, unsaved.indexOf(updates[0] as Update<T>));
      let after = applyAll(earlier, mended);
      const changes = updates.map((update) => {
        const before = after;
        after = update(before);
        return { before, after };
      });
      const written = found && (after === found.value && !rescued ? found : await write(after));
      if (clears !== clearsBefore) return noChange();

      stored = written ?? found ?? stored;
      if (written) unsaved = unsaved.slice(earlier.length + updates.length);
      else if (allSaved) onUnsaved();
      allSaved = written !== null;
      show();
      for (const check of onWritten) check();
      return changes;
    }

    function begin(): Batch<T> {
      const clearsBefore = clears;
      const updates: Update<T>[] = [];
      const done = inOrder(() => {
        if (open === batch) open = null;
        return store(updates, clearsBefore);
      });
      const batch = { updates, done };
      open = batch;
      return batch;
    }

    function change(update: Update<T>): Promise<Change<T>> {
      unsaved = [...unsaved, update];
      // First this one: who hears of it may make the next change at once.
      if (!batch || open !== batch) batch = begin();
      const position = batch.updates.push(update) - 1;
      const done = batch.done.then((changes) => changes[position] as Change<T>);
      show();
      return done;
    }

    function saved(): Promise<void> {
      const last = unsaved.at(-1);
      return new Promise((resolve) => {
        const check = () => {
          if (last && unsaved.includes(last)) return;
          onWritten.delete(check);
          resolve();
        };
        onWritten.add(check);
        check();
      });
    }

    /** Shows what is stored before its turn has come: on a busy device, somebody may begin to write over it by then. */
    async function look() {
      const before = stored;
      const text = await texts.get(key);
      const value = parse(await createLongTexts(texts, key).unpack(parseJson(text ?? '')));
      if (stored !== before) return;
      // Without its text, it is read once more in its turn.
      stored = { text: null, value };
      show();
    }

    /** Reads the document again, since every change begins with that. */
    const refresh = () => change((value) => value);
    const ready = () => {
      if (!loaded && !mend) look().catch(() => {});
      return (loaded ??= refresh());
    };
    const forget = () => {
      loaded = undefined;
      longTexts = createLongTexts(texts, key);
      unsaved = [];
      rescued = null;
      onWritten.clear();
      stored = empty();
      show();
    };
    documents.set(key, { forget, ready, refresh });
    // Its feature came later than the others.
    if (hasLoaded) void ready();
    return { view, change, saved, ready };
  }

  return {
    document,
    /** Reads all that there are, and from then on each that joins them. */
    load(): Promise<unknown> {
      hasLoaded = true;
      return Promise.all([...documents.values()].map(({ ready }) => ready()));
    },
    /** Whether anything is stored under such names, also for features that haven't run yet. */
    holds: (names: RegExp): Promise<boolean> =>
      inOrder(async () => {
        const keys = (await texts.keys()).filter((key) => names.test(key));
        const stored = await Promise.all(keys.map((key) => texts.get(key)));
        return stored.some((text) => text !== null && !EMPTY.has(text));
      }),
    /** Forgets and removes them all. Fails when the storage does. */
    clear(): Promise<void> {
      allSaved = true;
      for (const { forget } of documents.values()) forget();
      // What a listener changes because of that is gone with the rest.
      clears += 1;
      open = null;
      return inOrder(async () =>
        texts.removeMany((await texts.keys()).filter((key) => documents.has(documentOf(key)))),
      );
    },
  };
}

const applyAll = <T>(updates: Update<T>[], value: T): T =>
  updates.reduce((current, update) => update(current), value);
