// Payments and the tool calls that asked for them know nothing of each other: the first call asked for the chat's first
// payment, and so on. So all lists of payments here run from the oldest to the newest.

import type { Payment } from '@ruvo/protocol/payments/payment';
import type { Turn, TurnPart } from '../transcript/turns';

export const PAYMENT_TOOL = 'request_payment';

const requestsIn = (calls: readonly { name: string }[]) => calls.filter(({ name }) => name === PAYMENT_TOOL);

/** The payments of each turn by its id, and those that no turn asked for. */
export function placePayments(
  turns: readonly Pick<Turn, 'id' | 'role' | 'steps'>[],
  payments: readonly Payment[],
) {
  const places = turns
    .filter(({ role }) => role === 'assistant')
    .flatMap(({ id, steps }) => requestsIn(steps).map(() => id));
  return { byTurn: grouped(places, payments), trailing: payments.slice(places.length) };
}

/** The same for the parts of one turn, by their index. */
export function paymentAfterPart(parts: readonly TurnPart[], payments: readonly Payment[] = []) {
  const places = parts.flatMap((part, index) =>
    part.kind === 'tools' ? requestsIn(part.calls).map(() => index) : [],
  );
  return { after: grouped(places, payments), trailing: payments.slice(places.length) };
}

function grouped<Place>(places: readonly Place[], payments: readonly Payment[]): Map<Place, Payment[]> {
  const groups = new Map<Place, Payment[]>();
  for (const [index, payment] of payments.slice(0, places.length).entries()) {
    const place = places[index] as Place;
    groups.set(place, [...(groups.get(place) ?? []), payment]);
  }
  return groups;
}

/** Whether a payment was asked for that hasn't been heard of. */
export const missingPayments = (
  turns: readonly Pick<Turn, 'steps'>[],
  payments: readonly Payment[],
): boolean => turns.flatMap(({ steps }) => requestsIn(steps)).length > payments.length;
