import { type PropsWithChildren, useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { Glyph } from '#/design/icons/Glyph';
import { useSwipe } from '#/design/motion/useSwipe';
import { Text } from '#/design/text/Text';
import { colors, size, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { setToday, useTodayState } from './today-state';

/** Of what lies behind the row's start and its end. */
const CHECK_WIDTH = 84;
const PLAN_WIDTH = 168;
const SWIPE = { width: PLAN_WIDTH, opensAt: 40, friction: 2, pull: { width: CHECK_WIDTH, doneAt: 70 } };

/** Only one row lies open over its buttons. */
const close = () => setToday({ aside: null });

interface SwipeRowProps extends PropsWithChildren {
  /** Of its todo. */
  id: string;
  isEnabled: boolean;
  onCheck: () => void;
  onPlan: (day: 'today' | 'tomorrow') => void;
}

/**
 * A row with more under it, for a finger that draws it aside. The gesture library's own row keeps its hidden buttons within
 * reach of the keyboard, and mixes up its sides in a browser that reads from the right.
 */
export function SwipeRow({ id, isEnabled, onCheck, onPlan, children }: SwipeRowProps) {
  const { gesture, motion, shown } = useSwipe(SWIPE, {
    isEnabled,
    isOpen: useTodayState(useCallback(({ aside }) => aside === id, [id])),
    onStart: close,
    onSwipe: (open) => setToday({ aside: open ? id : null }),
    onPull: onCheck,
  });
  const plan = (day: 'today' | 'tomorrow') => {
    tap();
    close();
    onPlan(day);
  };
  return (
    <View style={styles.row}>
      {shown ? (
        <>
          <View style={styles.check}>
            <Glyph name="check" size={20} color={colors.successText} stroke={2.4} />
          </View>
          <View style={styles.plan}>
            <Target label="Today" onPress={() => plan('today')} style={[styles.button, styles.today]}>
              <Text maxFontSizeMultiplier={1.2} style={[styles.label, { color: colors.accentStrong }]}>
                Today
              </Text>
            </Target>
            <Target
              label="Tomorrow"
              onPress={() => plan('tomorrow')}
              style={[styles.button, styles.tomorrow]}
            >
              <Text maxFontSizeMultiplier={1.2} style={styles.label}>
                Tomorrow
              </Text>
            </Target>
          </View>
        </>
      ) : null}
      <GestureDetector gesture={gesture} touchAction="pan-y">
        <Animated.View style={[styles.content, motion]}>
          {children}
          {/* Takes the press with which a browser ends every drag, and closes an open row. */}
          {shown ? (
            <Target label="Close" tabIndex={-1} onPress={close} style={StyleSheet.absoluteFill} />
          ) : null}
        </Animated.View>
      </GestureDetector>
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    row: { overflow: 'hidden' },
    content: { backgroundColor: colors.surface },
    check: {
      position: 'absolute',
      top: 0,
      bottom: 0,
      start: 0,
      width: CHECK_WIDTH,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.successSoft,
    },
    plan: {
      position: 'absolute',
      top: 0,
      bottom: 0,
      end: 0,
      width: PLAN_WIDTH,
      flexDirection: 'row',
    },
    button: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 4 },
    today: { backgroundColor: colors.accentSoft },
    tomorrow: { backgroundColor: colors.hover },
    label: { fontSize: size.label, fontWeight: weight.medium, color: colors.text, textAlign: 'center' },
  }),
);
