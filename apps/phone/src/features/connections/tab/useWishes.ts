import { oneLine } from '@ruvo/protocol/values/one-line';
import { useCallback, useEffect, useState } from 'react';
import { toast } from '#/design/overlays/toast';
import { ostrel } from '#/state/connection/ostrel';

export type WishState = 'none' | 'sending' | 'sent';

/** As two people would call the same service. */
const plain = (service: string) => oneLine(service).toLowerCase();

/** The services that the person would like to have, and can't yet. */
export function useWishes() {
  const [wishes, setWishes] = useState<ReadonlySet<string>>(new Set());
  const [asking, setAsking] = useState<string | null>(null);

  useEffect(() => {
    const add = (earlier: { service: string }[]) =>
      setWishes((known) => new Set([...known, ...earlier.map(({ service }) => plain(service))]));
    ostrel.connectorRequests().then(add, () => {});
  }, []);

  const wish = useCallback(async (name: string) => {
    setAsking(name);
    try {
      await ostrel.requestConnector({ service: name, reason: 'Asked for from the Connections tab' });
      setWishes((known) => new Set(known).add(plain(name)));
    } catch {
      toast("Couldn't do that. Try again.", 'alert-circle');
    }
    setAsking((current) => (current === name ? null : current));
  }, []);

  const wishStateOf = (name: string): WishState => {
    if (wishes.has(plain(name))) return 'sent';
    return asking === name ? 'sending' : 'none';
  };
  return { wish, wishStateOf };
}
