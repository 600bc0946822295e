// What people have begun in cards and not sent. It outlives the app, as the drafts of messages do.

import { recordOf, textOf } from '@ruvo/protocol/values/json-record';
import { useCallback } from 'react';
import { trustDocuments } from '#/state/storage/trust-stores';
import { useSelected } from '#/state/useSelected';

/** As JSON, by chat, card and place in the card. What changed last stands last. */
type Unsent = Readonly<Record<string, unknown>>;

/** The oldest go first. */
const MOST = 50;

const unsent = trustDocuments.document<Unsent>('ostrel.cards.v1', { parse: recordOf });

/** Of a chat, a card in it, or something in that card. */
export const unsentKey = (...ids: (string | null | undefined)[]) => JSON.stringify(ids);

export const unsentAt = (key: string) => unsent.view.getState()[key];

export const useUnsent = (key: string) =>
  useSelected(
    unsent.view,
    useCallback((all: Unsent) => all[key], [key]),
  );

/** Nothing is kept for undefined. Another tab may have changed it last, so `change` may run several times. */
export function changeUnsent(key: string, change: (value: unknown) => unknown) {
  void unsent.change(({ [key]: before, ...others }) => {
    const after = change(before);
    const kept = Object.entries(others);
    return Object.fromEntries(after === undefined ? kept : [...kept, [key, after]].slice(-MOST));
  });
}

/** Forgets all that belongs to a chat or a card. */
export function forgetUnsent(key: string) {
  const isElsewhere = ([other]: [string, unknown]) => !other.startsWith(key.slice(0, -1));
  if (Object.entries(unsent.view.getState()).every(isElsewhere)) return;
  void unsent.change((all) => Object.fromEntries(Object.entries(all).filter(isElsewhere)));
}

/** The chat was deleted. */
export const forgetChat = (body: unknown) => forgetUnsent(unsentKey(textOf(recordOf(body).sessionId)));
