// Instructions that somebody has changed and not saved yet, by the skill's path. They outlive the screen and the app.

import { recordOf } from '@ruvo/protocol/values/json-record';
import { useCallback } from 'react';
import { trustDocuments } from '#/state/storage/trust-stores';
import { useSelected } from '#/state/useSelected';

type Unsaved = Readonly<Record<string, unknown>>;

const unsaved = trustDocuments.document<Unsaved>('ostrel.skills.v1', { parse: recordOf });

const textAt = (all: Unsaved, path: string) => {
  const text = all[path];
  return typeof text === 'string' ? text : null;
};

export const unsavedInstructions = (path: string) => textAt(unsaved.view.getState(), path);

export const useUnsavedInstructions = (path: string) =>
  useSelected(
    unsaved.view,
    useCallback((all: Unsaved) => textAt(all, path), [path]),
  );

/** Null once nothing waits to be saved. */
export const keepInstructions = (path: string, text: string | null) =>
  void unsaved.change(({ [path]: _, ...others }) => (text === null ? others : { ...others, [path]: text }));

/** They go with their skill. */
export function moveInstructions(from: string, to: string) {
  keepInstructions(to, unsavedInstructions(from));
  keepInstructions(from, null);
}
