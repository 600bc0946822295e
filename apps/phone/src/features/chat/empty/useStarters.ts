import { deviceTimeZone } from '@ruvo/client/account/device-time-zone';
import type { Interest } from '@ruvo/protocol/account/interests';
import type { Starter } from '@ruvo/protocol/starters/catalog';
import { pickStarters } from '@ruvo/protocol/starters/pick-starters';
import { useEffect, useMemo, useState } from 'react';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { useStore } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { isSame } from '#/state/records/same';
import { inReadersWords, inTheirPlaces, readStarters } from './starter-answer';

const DAY_MS = 24 * 60 * 60 * 1000;
/** How long the server takes to think of new ones. */
const THINKS_MS = 3500;

type Interests = readonly Interest[] | undefined;

/** What the server suggested last. The next empty chat begins with it, so that nothing changes when the answer comes. */
let last: { account: AbortSignal; interests: Interests; starters: Starter[] } | null = null;

function startersFor(interests: Interests): Starter[] {
  // Settings that were saved come back as new objects.
  if (last?.account === accountSignal() && isSame(last.interests, interests)) return last.starters;
  const seed = Math.floor(clock.now() / DAY_MS);
  const known = { connections: null, interests: interests ?? [], role: null, recent: [] };
  return inReadersWords(pickStarters({ ...known, seed }));
}

/**
 * What an empty chat suggests: a few of the app's own at once, then what the server thinks of. With another `version` it is
 * asked anew.
 */
export function useStarters(wanted: boolean, version: number) {
  const interests = useStore(({ settings }) => settings?.onboarding?.interests);
  const firstOnes = useMemo(() => startersFor(interests), [interests]);
  const [starters, setStarters] = useState(firstOnes);
  useEffect(() => setStarters(firstOnes), [firstOnes]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the server knows what has changed.
  useEffect(() => {
    if (!wanted) return;
    const account = accountSignal();
    let isOver = false;
    let cancel = () => {};
    const ask = async (isFirst: boolean) => {
      const options = { locale: 'en', tz: deviceTimeZone() ?? undefined };
      const answer = readStarters(await ostrel.starters(options).catch(() => null));
      if (isOver) return;
      if (answer.starters.length > 0) {
        const next = inTheirPlaces(startersFor(interests), answer.starters);
        last = { account, interests, starters: next };
        setStarters(next);
      }
      if (isFirst && answer.refreshing) cancel = clock.after(THINKS_MS, () => void ask(false));
    };
    void ask(true);
    return () => {
      isOver = true;
      cancel();
    };
  }, [wanted, firstOnes, version]);
  return starters;
}
