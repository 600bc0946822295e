import { useCallback } from 'react';
import { createStore } from 'zustand/vanilla';
import { useDraftText, writeDraft } from '#/state/outbox/drafts';
import { keptByKey } from '#/state/storage/kept-by-key';
import { useSelected } from '#/state/useSelected';
import { type Begun, clash, isEqual, rebase } from './begun';
import { isSame } from './same';

/** It outlives its screen and the app. */
const begun = keptByKey<Begun<unknown>>('ostrel.drafts.written.v1', 200);

const saving = createStore<readonly string[]>(() => []);

/** Settles once what was written before the app ended has been read. */
export const readWritten = begun.ready;
export const isWrittenAt = (key: string): boolean => begun.at(key) !== undefined;
/** Where something is written, of the keys that begin so. */
export const useWrittenKeys = (start: string): readonly string[] => begun.useKeys(start);
export const writtenAt = <T>(key: string) => begun.at(key)?.value as T | undefined;
/** What was saved when its writer began. */
export const writtenFrom = <T>(key: string) => begun.at(key)?.from as T | undefined;

/** Begins with what somebody has written elsewhere. */
export const writeAt = <T>(key: string, value: T, from: T) => void begun.change(key, () => ({ value, from }));

/** What it belongs to has another id or name now. A text that somebody has begun there already comes first. */
export function moveWritten(from: string, to: string) {
  const moved = begun.at(from);
  if (!moved || from === to) return;
  void begun.change(to, (there) =>
    typeof there?.value === 'string' ? { ...there, value: `${there.value}\n\n${moved.value}` } : moved,
  );
  void begun.change(from, () => undefined);
}

/** What much was written about has another name now. */
export function renameWritten(rename: (key: string) => string) {
  for (const key of begun.keys()) moveWritten(key, rename(key));
}

/** The server has it, perhaps since the app has ended. What was typed after that stays. */
export const noteSaved = <T>(key: string, value: T) =>
  void begun.change(key, (now) =>
    now && !isSame(now.value, value) ? { value: now.value, from: value } : undefined,
  );

export const forgetWritten = (key: string) => void begun.change(key, () => undefined);

/** What an earlier version of the app has kept in its own way. */
interface Former<T> {
  value: T | undefined;
  /** What was saved when its writer began, if that is known. */
  from?: T;
  forget: () => void;
}

/**
 * A form, or a field of text, whose content stays with its writer until it is saved or given up. `saved` is what the server
 * has. What was typed before this hook was there is found in the `former` place.
 */
export function useWritten<T>(key: string, saved: T, former?: Former<T>) {
  const kept = begun.use(key) as Begun<T> | undefined;
  // Single texts were kept as drafts of their own.
  const draft = useDraftText(key);
  const earlier = former?.value ?? (typeof saved === 'string' && draft ? (draft as T) : undefined);
  const written = rebase(kept ?? { value: earlier ?? saved, from: former?.from ?? saved }, saved);
  const { value, from } = written;
  const isSaving = useSelected(
    saving,
    useCallback((keys: readonly string[]) => keys.includes(key), [key]),
  );

  function forgetEarlier() {
    if (draft) writeDraft(key, '');
    former?.forget();
  }

  return {
    value,
    isChanged: !isSame(value, saved),
    isSaving,
    /** What was saved elsewhere since its writer began. It has to be seen before it is replaced. */
    newer: clash(written, saved),

    change(next: T) {
      if (earlier !== undefined) forgetEarlier();
      // While a save is under way, the old text is a change as well.
      const isBack = !isSaving && isEqual(next, saved);
      void begun.change(key, () => (isBack ? undefined : { value: next, from }));
    },

    /** What is typed while it is being saved stays. Fails as `send` does, and everything stays then. */
    async save<Answer>(send: (value: T) => Promise<Answer>): Promise<Answer> {
      saving.setState((keys) => [...keys, key], true);
      if (kept) void begun.change(key, () => written);
      try {
        const answer = await send(value);
        forgetEarlier();
        noteSaved(key, value);
        return answer;
      } finally {
        saving.setState((keys) => keys.filter((one) => one !== key), true);
      }
    },

    discard() {
      forgetEarlier();
      forgetWritten(key);
    },
  };
}
