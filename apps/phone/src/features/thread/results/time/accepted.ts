// Times that a card offers become events. It says so only of those that stand in the calendar, also after another start.

import { isAbort } from '@ruvo/client/calls/abort-error';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import type { EventInput } from '@ruvo/protocol/time/calendar-bodies';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { acceptEvent } from '#/features/time/events';
import { tellLost } from '#/features/time/tell-failure';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { deeds, marksIn } from '#/state/deeds';
import { changesReady, type KeptChange, unsentChanges, useUnsent } from '#/state/records/kept-changes';

export const DISCARDED = 'discarded';

/** How long a short notice stands. */
const NOTICE_MS = 2500;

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

/**
 * Adds what isn't there yet, and gives what stands in the calendar now. What is refused can be accepted again. Where only one is
 * wanted, `choice` has the starts of all of them.
 */
export async function accept(
  place: string,
  offers: ReadonlyMap<Mark, EventInput>,
  choice?: readonly string[],
): Promise<CalendarEvent[]> {
  await Promise.all([deeds.ready(), changesReady()]);
  const { added, sending } = acceptedOf(place, deeds.at(place), unsentChanges());
  const open = [...offers].filter(([mark]) => !added.includes(mark) && !sending.includes(mark));
  const account = accountSignal();
  /** They stood in the calendar, for a minute where a request got lost. */
  const lost: { error: unknown; input: EventInput }[] = [];
  const events = await Promise.all(
    open.map(([mark, input]) =>
      acceptEvent({ ...input, card: { place, mark, ...(choice && { choice }) } }).catch((error) => {
        if (!isAbort(error)) lost.push({ error, input });
        return null;
      }),
    ),
  );
  // Nobody hears that it's done before that is stored.
  await deeds.change(place, (deed) => deed);
  const there = events.filter((event) => event !== null);
  const tell = () => {
    if (account.aborted) return;
    for (const { error, input } of lost) tellLost(error, { from: null, wish: input });
  };
  // What the card says of the others would hide it.
  if (there.length > 0) clock.after(NOTICE_MS, tell);
  else tell();
  return there;
}
