// What people have done with the cards of results, such as to share where they are. A card goes when it is scrolled away, and
// the chat's history gives its step another id: neither may make it forget.

import type { ToolStep } from '@ruvo/client/transcript/turns';
import { recordOf, textOf } from '@ruvo/protocol/values/json-record';
import { createContext } from 'react';
import { keptByKey, pathKey } from '#/state/storage/kept-by-key';

/** By the place of the card, as JSON. */
export const deeds = keptByKey('ostrel.deeds.v1', 200);

/** The calls of a batch share one id, so the card's place among them counts too. */
export function cardPlace(sessionId: string | null | undefined, steps: readonly ToolStep[], step: ToolStep) {
  const { callId = step.id } = step;
  const batch = steps.filter((other) => (other.callId ?? other.id) === callId);
  return pathKey(sessionId, callId, batch.indexOf(step));
}

/** The place of the card around it. */
export const CardPlace = createContext('');

/** The chat was deleted. */
export const forgetDeeds = (body: unknown) => deeds.forgetAll(pathKey(textOf(recordOf(body).sessionId)));
