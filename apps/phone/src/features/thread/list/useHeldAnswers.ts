import { every } from '@ruvo/client/clock';
import { useCallback, useEffect, useState } from 'react';
import type { HostInstance } from 'react-native';
import { clock } from '#/platform/clock';
import type { Sight } from './sight';

const LOOK_EVERY_MS = 100;

/**
 * Whoever has to answer finds the buttons where they are, whatever grows above and below them. Once they are in sight, and no
 * longer grow themselves, the list lets go of its end, once for each card. It follows again when its reader goes there, and after
 * the answer if the end is still in sight.
 */
export function useHeldAnswers(sight: Sight, toEnd: () => void) {
  const [areAwaited, setAwaited] = useState(false);
  // They may leave a question for later, such as a payment.
  useEffect(() => sight.watch(() => sight.list?.getState().isFollowingEnd && setAwaited(false)), [sight]);
  const hold = useCallback(
    (row: HostInstance) => {
      let height = 0;
      const end = every(clock, LOOK_EVERY_MS, () => {
        const last = height;
        height = row.getBoundingClientRect().height;
        const list = sight.list?.getState();
        const isComing = list?.isFollowingEnd && !list.isNearEnd;
        if (height !== last || isComing || !sight.shows(row)) return;
        end();
        sight.asked = [...sight.asked, row];
        setAwaited(true);
        if (list?.isFollowingEnd) sight.letGo();
        sight.look();
      });
      return () => {
        end();
        if (!sight.asked.includes(row)) return;
        sight.asked = sight.asked.filter((other) => other !== row);
        const isAnother = () => sight.asked.some(sight.shows);
        setAwaited(isAnother());
        // What has become of the question takes less room.
        clock.after(LOOK_EVERY_MS, () => {
          if (!isAnother() && sight.list?.getState().isNearEnd) toEnd();
        });
      };
    },
    [sight, toEnd],
  );
  return { areAwaited, hold };
}
