// What people have changed in the forms of automations and not saved yet. It outlives the screen and the app.

import { recordOf } from '@ruvo/protocol/values/json-record';
import { useCallback } from 'react';
import { createStore } from 'zustand/vanilla';
import { trustDocuments } from '#/state/storage/trust-stores';
import { useSelected } from '#/state/useSelected';
import type { AutomationForm, FormEdits } from './automation-form';

/** By the id of the automation, or that of the template for a new one. */
type AllEdits = Readonly<Record<string, FormEdits>>;

const document = trustDocuments.document<AllEdits>('ostrel.drafts.automations.v1', {
  parse: (stored) => recordOf(stored) as AllEdits,
});

const NONE: FormEdits = {};

export const editsOf = (key: string): FormEdits => document.view.getState()[key] ?? NONE;

export const useEdits = (key: string): FormEdits =>
  useSelected(
    document.view,
    useCallback((all: AllEdits) => all[key] ?? NONE, [key]),
  );

const isSame = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);

/** Keeps what differs from the `form` as it was filled. */
export const edit = (key: string, form: AutomationForm, change: FormEdits) =>
  void document.change(({ [key]: before, ...others }) => {
    const changed = Object.entries({ ...before, ...change }).filter(
      ([name, value]) => !isSame(value, form[name as keyof AutomationForm]),
    );
    return changed.length > 0 ? { ...others, [key]: Object.fromEntries(changed) } : others;
  });

/** What was saved needs no keeping; what was changed meanwhile stays. */
export const dropEdits = (key: string, saved: FormEdits) =>
  void document.change(({ [key]: before = NONE, ...others }) => {
    const left = Object.entries(before).filter(
      ([name, value]) => !isSame(value, saved[name as keyof AutomationForm]),
    );
    return left.length > 0 ? { ...others, [key]: Object.fromEntries(left) } : others;
  });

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
