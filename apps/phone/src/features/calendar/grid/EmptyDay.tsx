/*
 * Shows a dashed hint of one hour's height on a day, saying that a tap adds an event. `hourOf`
 * proposes an hour, and `freeHour` settles on one from that, the part of the day in sight and the
 * minutes at which automations run. When it finds none, nothing is drawn.
 */
import { addDays, hmToMin, minutesOfDay } from '@ruvo/client/time/days';
import type { AutomationOccurrence } from '@ruvo/protocol/time/automations';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { Icon } from '#/design/icons/Icon';
import { fade } from '#/design/motion/entrances';
import { Text } from '#/design/text/Text';
import { colors, size, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { clock } from '#/platform/clock';
import { BLOCK_MAX_SCALE, blockLook } from './block-look';
import { freeHour, heightOf, type InSight } from './event-place';
import { gutterOf, yOf } from './grid-drags';

const LAST_HOUR = 23;

interface EmptyDayProps {
  /**
   * The moment the day begins, in milliseconds: `hourOf` compares it directly with the clock.
   */
  day: number;
  workStart: string;
  runs: readonly AutomationOccurrence[];
  scale: number;
  inSight: () => InSight;
}

/** Stands where the next event may well begin, and takes no touch: a tap on it is one on that time. */
export function EmptyDay({ day, workStart, runs, scale, inSight }: EmptyDayProps) {
  // Worked out on mount only, so the hint stays where it is while the hours scroll or `runs`
  // change. Another `day` moves it only if the component is mounted anew.
  const [hour] = useState(() =>
    freeHour(
      hourOf(day, workStart),
      inSight(),
      runs.map(({ at }) => minutesOfDay(Date.parse(at))),
    ),
  );
  // Compared with undefined, because hour 0 is a valid place.
  if (hour === undefined) return null;
  return (
    <Animated.View
      entering={fade()}
      aria-hidden
      style={[
        blockLook.block,
        styles.place,
        { top: yOf(60 * hour, scale), start: gutterOf(scale) + 1, height: heightOf(60, scale) },
      ]}
    >
      <Icon name="add" size={18} color={colors.textDim} />
      <Text numberOfLines={2} maxFontSizeMultiplier={BLOCK_MAX_SCALE} style={styles.text}>
        Tap a time to add an event
      </Text>
    </Animated.View>
  );
}

function hourOf(day: number, workStart: string) {
  // Today it is the next full hour: 15 at 14:20, but still 23 at 23:10, as 24 would lie beyond the
  // day. On other days the start of work is rounded up, so "09:30" gives 570 / 60 = 9.5 and then
  // 10.
  const now = clock.now();
  const isToday = now >= day && now < addDays(day, 1);
  return isToday
    ? Math.min(LAST_HOUR, new Date(now).getHours() + 1)
    : Math.ceil(hmToMin(workStart, 9 * 60) / 60);
}

const styles = themed(() =>
  StyleSheet.create({
    place: {
      end: 2,
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 6,
      paddingHorizontal: 8,
      borderWidth: 1,
      borderStyle: 'dashed',
      borderColor: colors.borderStrong,
      pointerEvents: 'none',
    },
    text: {
      flexShrink: 1,
      fontSize: size.label,
      lineHeight: 18,
      fontWeight: weight.medium,
      color: colors.textDim,
    },
  }),
);
