// What people have done with the cards of results, such as to share where they are. A card goes when it is scrolled away, and
// the chat's history gives its step another id: neither may make it forget.

import type { ToolStep } from '@ruvo/client/transcript/turns';
import { recordOf, textOf } from '@ruvo/protocol/values/json-record';
import { createContext } from 'react';
import { trustDocuments } from '#/state/storage/trust-stores';
import { useSelected } from '#/state/useSelected';

/** As JSON, by the place of the card. What was done last stands last. */
type Deeds = Readonly<Record<string, unknown>>;

/** The oldest go first. */
const MOST = 200;

const deeds = trustDocuments.document<Deeds>('ostrel.deeds.v1', { parse: recordOf });

/** The calls of a batch share one id, so the card's place among them counts too. */
export function cardPlace(sessionId: string | null | undefined, steps: readonly ToolStep[], step: ToolStep) {
  const { callId = step.id } = step;
  const batch = steps.filter((other) => (other.callId ?? other.id) === callId);
  return JSON.stringify([sessionId, callId, batch.indexOf(step)]);
}

/** The place of the card around it. */
export const CardPlace = createContext('');

export const deedAt = (place: string) => deeds.view.getState()[place];

export const useDeed = (place: string) => useSelected(deeds.view, (all) => all[place]);

export const keepDeed = (place: string, deed: unknown) =>
  deeds.change(({ [place]: _, ...others }) =>
    Object.fromEntries([...Object.entries(others), [place, deed]].slice(-MOST)),
  );

/** The chat was deleted. */
export function forgetDeeds(body: unknown) {
  const chat = JSON.stringify([textOf(recordOf(body).sessionId)]).slice(0, -1);
  const isElsewhere = ([place]: [string, unknown]) => !place.startsWith(chat);
  if (Object.entries(deeds.view.getState()).every(isElsewhere)) return;
  void deeds.change((all) => Object.fromEntries(Object.entries(all).filter(isElsewhere)));
}
