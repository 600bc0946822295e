import { useCallback } from 'react';
import { createStore } from 'zustand/vanilla';
import { keptByKey } from '#/state/storage/kept-by-key';
import { useSelected } from '#/state/useSelected';
import type { AutomationForm, FormEdits } from './automation-form';

/**
 * What people have changed in the forms of automations and not saved yet, by the id of the automation, or that of the template
 * for a new one. It outlives the screen and the app.
 */
const unsaved = keptByKey<FormEdits>('ostrel.drafts.automations.v1');

const NONE: FormEdits = {};

export const editsOf = (key: string): FormEdits => unsaved.at(key) ?? NONE;
export const useEdits = (key: string): FormEdits => unsaved.use(key) ?? NONE;

/** What of these edits isn't in the form. */
function beyond(edits: FormEdits, form: FormEdits): FormEdits | undefined {
  const left = Object.entries(edits).filter(
    ([name, value]) => JSON.stringify(value) !== JSON.stringify(form[name as keyof AutomationForm]),
  );
  return left.length > 0 ? Object.fromEntries(left) : undefined;
}

/** Keeps what differs from the `form` as it was filled. */
export const edit = (key: string, form: AutomationForm, change: FormEdits) =>
  void unsaved.change(key, (before) => beyond({ ...before, ...change }, form));

/** What was saved needs no keeping; what was changed meanwhile stays. */
export const dropEdits = (key: string, saved: FormEdits) =>
  void unsaved.change(key, (before) => beyond(before ?? NONE, saved));

/** The forms that are being saved, whether or not their screens are open. */
const saving = createStore<readonly string[]>(() => []);

export const isSaving = (key: string) => saving.getState().includes(key);

export const useIsSaving = (key: string): boolean =>
  useSelected(
    saving,
    useCallback((keys: readonly string[]) => keys.includes(key), [key]),
  );

export const setSaving = (key: string, is: boolean) =>
  saving.setState((keys) => [...keys.filter((one) => one !== key), ...(is ? [key] : [])], true);

/** The account has ended. */
export const resetSaving = () => saving.setState([], true);
