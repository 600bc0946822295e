/*
 * Floats a button over the end of the thread while the reader is away from it. useIsAway joins two
 * sources, the list's own state and sight, into one boolean, and JumpToLatest draws nothing while
 * that is false. The press is left to the parent.
 */
import { useCallback, useSyncExternalStore } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { FadeOut } from 'react-native-reanimated';
import { IconButton } from '#/design/buttons/IconButton';
import { useLiftedByKeyboard } from '#/design/fields/above-keyboard';
import { fade } from '#/design/motion/entrances';
import { DURATION, motion } from '#/design/motion/motion';
import { colors, depth, height, space } from '#/design/theme';
import { themed } from '#/design/themed';
import type { ListHandle } from './list-props';
import type { Sight } from './sight';

interface JumpToLatestProps {
  /**
   * Null until the list has mounted. The button stays hidden till then.
   */
  list: ListHandle | null;
  sight: Sight;
  onPress: () => void;
}

/** The way back to the end, for who has left it. */
export function JumpToLatest({ list, sight, onPress }: JumpToLatestProps) {
  const isAway = useIsAway(list, sight);
  const lifted = useLiftedByKeyboard();
  // Comes after both hooks, which have to run on every render.
  if (!isAway) return null;
  // The outer view holds the place and the keyboard's lift, the inner one the fade, so each has
  // its own styles to animate.
  return (
    <Animated.View style={[styles.place, lifted]}>
      <Animated.View
        entering={fade(DURATION.base)}
        exiting={motion(FadeOut.duration(DURATION.fast))}
        style={styles.button}
      >
        <IconButton
          icon="arrow-down"
          label="Jump to latest"
          size={height.md}
          color={colors.text}
          bg={colors.float}
          onPress={onPress}
        />
      </Animated.View>
    </Animated.View>
  );
}

/** Whoever answers a question isn't offered it in the place of a button. */
function useIsAway(list: ListHandle | null, sight: Sight): boolean {
  // Must keep its identity between renders, since useSyncExternalStore subscribes again whenever
  // this function changes. That is also how the listeners get attached once list is no longer
  // null.
  const subscribe = useCallback(
    (changed: () => void) => {
      const state = list?.getState();
      const ends = [
        state?.listen('isFollowingEnd', changed),
        state?.listen('isNearEnd', changed),
        sight.watch(changed),
      ];
      // Without a list the first two entries are undefined, hence the optional call.
      return () => {
        for (const end of ends) end?.();
      };
    },
    [list, sight],
  );
  // The snapshot is a plain boolean, so however often the listeners fire, the button is drawn
  // again only when the answer flips.
  return useSyncExternalStore(subscribe, () => {
    const state = list?.getState();
    // Following the end or being near it is each enough to hide the button, and so is a question
    // in the strip that the button would cover.
    return state !== undefined && !state.isFollowingEnd && !state.isNearEnd && !sight.isAsked(ROOM);
  });
}

/** What it takes at the bottom. */
const ROOM = space(3) + height.md;

/**
 * The bottom offset is also part of ROOM, as is the button's height. Change them together, or the
 * strip kept for questions no longer matches the button.
 */
const styles = themed(() =>
  StyleSheet.create({
    place: { position: 'absolute', bottom: space(3), alignSelf: 'center' },
    button: { borderRadius: height.md, ...depth.e2 },
  }),
);
