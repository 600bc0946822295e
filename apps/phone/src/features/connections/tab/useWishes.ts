/*
 * Keeps track of which unavailable services the person has asked for, and sends new requests.
 * Earlier requests are fetched once on mounting and merged with those made since. Names are
 * compared in their plain form, so case makes no difference.
 */
import { oneLine } from '@ruvo/protocol/values/one-line';
import { useCallback, useEffect, useState } from 'react';
import { toast } from '#/design/overlays/toast';
import { ostrel } from '#/state/connection/ostrel';
import { sure } from '#/state/connection/sure';

export type WishState = 'none' | 'sending' | 'sent';

/** As two people would call the same service. */
const plain = (service: string) => oneLine(service).toLowerCase();

const wished = async () => (await ostrel.connectorRequests()).map(({ service }) => plain(service));

/** The services that the person would like to have, and can't yet. */
export function useWishes() {
  const [wishes, setWishes] = useState<ReadonlySet<string>>(new Set());
  const [asking, setAsking] = useState<string | null>(null);

  useEffect(() => {
    // Merged rather than replaced, because a wish may be sent before this answer comes. If the
    // fetch fails, the cards simply offer to ask.
    wished().then(
      (earlier) => setWishes((known) => new Set([...known, ...earlier])),
      () => {},
    );
  }, []);

  const wish = useCallback(async (name: string) => {
    setAsking(name);
    try {
      const request = { service: name, reason: 'Asked for from the Connections tab' };
      // The second function looks the request up among those already stored, and gives undefined
      // when it isn't there.
      await sure(
        () => ostrel.requestConnector(request),
        async () => (await wished()).find((one) => one === plain(name)),
      );
      setWishes((known) => new Set(known).add(plain(name)));
    } catch {
      toast("Couldn't do that. Try again.", 'alert-circle');
    }
    // Clears only its own name, as a later wish may have taken the place.
    setAsking((current) => (current === name ? null : current));
  }, []);

  // "sent" is checked first, so a card turns to "Requested" as soon as its name is in the set,
  // even if asking still holds it.
  const wishStateOf = (name: string): WishState => {
    if (wishes.has(plain(name))) return 'sent';
    return asking === name ? 'sending' : 'none';
  };
  return { wish, wishStateOf };
}
