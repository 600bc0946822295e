import { every } from '@ruvo/client/clock';
import { useCallback, useState } from 'react';
import type { HostInstance } from 'react-native';
import { clock } from '#/platform/clock';
import type { Sight } from './sight';

const LOOK_EVERY_MS = 100;

/**
 * Whoever has to answer finds the buttons where they are, whatever grows above and below them. Once they are in sight, and no
 * longer grow themselves, the list lets go of its end, once for each card. After the answer it follows again if the end is still
 * in sight.
 */
export function useHeldAnswers(sight: Sight, toEnd: () => void) {
  const [areAwaited, setAwaited] = useState(false);
  const hold = useCallback(
    (row: HostInstance) => {
      const note = (asked: typeof sight.asked) => {
        sight.asked = asked;
        setAwaited(asked.length > 0);
      };
      let height = 0;
      const end = every(clock, LOOK_EVERY_MS, () => {
        const last = height;
        height = row.getBoundingClientRect().height;
        const list = sight.list?.getState();
        const isComing = list?.isFollowingEnd && !list.isNearEnd;
        if (height !== last || isComing || !sight.shows(row)) return;
        end();
        note([...sight.asked, row]);
        if (list?.isFollowingEnd) sight.letGo();
        sight.look();
      });
      return () => {
        end();
        if (!sight.asked.includes(row)) return;
        note(sight.asked.filter((other) => other !== row));
        // What has become of the question takes less room.
        clock.after(LOOK_EVERY_MS, () => {
          if (sight.asked.length === 0 && sight.list?.getState().isNearEnd) toEnd();
        });
      };
    },
    [sight, toEnd],
  );
  return { areAwaited, hold };
}
