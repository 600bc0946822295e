// Times that a card offers become events. It says so only of those that stand in the calendar, also after another start.

import type { EventInput } from '@ruvo/protocol/time/calendar-bodies';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { acceptEvent } from '#/features/time/events';
import { tellFailure } from '#/features/time/tell-failure';
import { deeds, marksIn } from '#/state/deeds';
import { changesReady, type KeptChange, unsentChanges, useUnsent } from '#/state/records/kept-changes';

export const DISCARDED = 'discarded';

/** Names what was accepted, among all that the card offers. */
type Mark = string | number;

interface Accepted {
  added: readonly unknown[];
  /** On their way to the calendar. */
  sending: readonly unknown[];
}

function acceptedOf(place: string, deed: unknown, unsent: readonly KeptChange[]): Accepted {
  const cards = unsent.map(({ wish }) => recordOf(recordOf(wish).card));
  return {
    added: marksIn(deed),
    sending: cards.filter((card) => card.place === place).map(({ mark }) => mark),
  };
}

export const useAccepted = (place: string): Accepted => acceptedOf(place, deeds.use(place), useUnsent());

/** Adds what isn't there yet, and gives how much that was. What is refused can be accepted again. */
export async function accept(place: string, offers: ReadonlyMap<Mark, EventInput>): Promise<number> {
  await Promise.all([deeds.ready(), changesReady()]);
  const { added, sending } = acceptedOf(place, deeds.at(place), unsentChanges());
  const open = [...offers].filter(([mark]) => !added.includes(mark) && !sending.includes(mark));
  const events = await Promise.all(
    open.map(([mark, input]) => acceptEvent({ ...input, card: { place, mark } }).catch(tellFailure)),
  );
  // Nobody hears that it's done before that is stored.
  await deeds.change(place, (deed) => deed);
  return events.filter((event) => event !== null).length;
}
