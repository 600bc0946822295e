import { deviceTimeZone } from '@ruvo/client/account/device-time-zone';
import { pickStarters } from '@ruvo/protocol/starters/pick-starters';
import { useEffect, useMemo, useState } from 'react';
import { clock } from '#/platform/clock';
import { useStore } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { inReadersWords, inTheirPlaces, readStarters } from './starter-answer';

const DAY_MS = 24 * 60 * 60 * 1000;
/** How long the server takes to think of new ones. */
const THINKS_MS = 3500;

/**
 * What an empty chat suggests: a few of the app's own at once, then what the server thinks of. With another `version` it is
 * asked anew.
 */
export function useStarters(wanted: boolean, version: number) {
  const interests = useStore(({ settings }) => settings?.onboarding?.interests);
  const ownOnes = useMemo(() => {
    const seed = Math.floor(clock.now() / DAY_MS);
    const known = { connections: null, interests: interests ?? [], role: null, recent: [] };
    return inReadersWords(pickStarters({ ...known, seed }));
  }, [interests]);
  const [starters, setStarters] = useState(ownOnes);
  useEffect(() => setStarters(ownOnes), [ownOnes]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the server knows what has changed.
  useEffect(() => {
    if (!wanted) return;
    let isOver = false;
    let cancel = () => {};
    const ask = async (isFirst: boolean) => {
      const options = { locale: 'en', tz: deviceTimeZone() ?? undefined };
      const answer = readStarters(await ostrel.starters(options).catch(() => null));
      if (isOver) return;
      if (answer.starters.length > 0) setStarters((shown) => inTheirPlaces(shown, answer.starters));
      if (isFirst && answer.refreshing) cancel = clock.after(THINKS_MS, () => void ask(false));
    };
    void ask(true);
    return () => {
      isOver = true;
      cancel();
    };
  }, [wanted, ownOnes, version]);
  return starters;
}
