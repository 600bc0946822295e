/*
 * Shows the seconds that an attempt has left and tells the caller when they run out. The hook asks
 * work for the rest at each look and doesn't count by itself, so a late timer makes no lasting
 * error. Each look books the next, until the time is up, work gives null or the component goes
 * away.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, size, space, weight } from '#/design/theme';
import { Heard } from '#/features/rich-text/plots/Heard';
import { tr } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import type { QuizWork } from './quiz-attempt';
import { formatClock } from './score-words';

interface CountdownProps {
  work: QuizWork;
  onTimeUp: () => void;
}

/** The time that an attempt has left. In its last minute it turns red. */
export function Countdown({ work, onTimeUp }: CountdownProps) {
  const left = useSecondsLeft(work, onTimeUp);
  // 60 seconds still look normal, 59 are red.
  const isShort = left < 60;
  const color = isShort ? colors.dangerText : colors.text;
  return (
    <View
      role="timer"
      style={[styles.clock, { backgroundColor: isShort ? colors.dangerSoft : colors.hover }]}
    >
      <Icon name="timer-outline" size={14} color={color} />
      <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={[styles.time, { color }]}>
        {verbatim(formatClock(left))}
      </Text>
      <Heard>{isShort ? tr('Less than a minute left') : ''}</Heard>
    </View>
  );
}

const LAST_SECONDS = 5;
/** More often than the seconds change, so that none is left out. */
const LOOK_MS = 250;

function useSecondsLeft(work: QuizWork, onTimeUp: () => void): number {
  // An attempt without a limit reads 0 here, but the first look then stops at null, so onTimeUp
  // isn't called for it.
  const [left, setLeft] = useState(() => work.secondsLeft() ?? 0);
  // Lets a running chain of looks call the newest onTimeUp, without starting again when the caller
  // passes another function.
  const timeUp = useEffectEvent(onTimeUp);
  useEffect(() => {
    // Replaced at each booking, so the cleanup cancels the look that is still to come.
    let cancel = () => {};
    const look = () => {
      const seconds = work.secondsLeft();
      if (seconds === null) return;
      setLeft(seconds);
      // Leaves before another look is booked, so one chain reports the end once.
      if (seconds === 0) return timeUp();
      // Runs at each look from 5 seconds down, about four times a second, so timeIsShort has to
      // bear repeated calls.
      if (seconds <= LAST_SECONDS) work.timeIsShort();
      cancel = clock.after(LOOK_MS, look);
    };
    look();
    return () => cancel();
  }, [work]);
  return left;
}

const styles = StyleSheet.create({
  clock: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space(1),
    paddingVertical: space(1),
    paddingHorizontal: space(2),
    borderRadius: radius.full,
  },
  time: { fontSize: size.label, fontWeight: weight.semibold, fontVariant: ['tabular-nums'] },
});
