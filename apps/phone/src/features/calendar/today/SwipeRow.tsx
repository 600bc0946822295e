import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { Glyph } from '#/design/icons/Glyph';
import { Text } from '#/design/text/Text';
import { colors, size, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { CHECK_WIDTH, type OpenRow, PLAN_WIDTH, useSwipe } from './useSwipe';

interface SwipeRowProps extends PropsWithChildren {
  isEnabled: boolean;
  /** One for the whole list: only one of its rows is open at a time. */
  openRow: OpenRow;
  onCheck: () => void;
  onPlan: (day: 'today' | 'tomorrow') => void;
}

/**
 * A row with more under it, for a finger that draws it aside. The gesture library's own row keeps its hidden buttons within
 * reach of the keyboard, and mixes up its sides in a browser that reads from the right.
 */
export function SwipeRow({ isEnabled, openRow, onCheck, onPlan, children }: SwipeRowProps) {
  const { gesture, motion, isMoved, close } = useSwipe(isEnabled, openRow, onCheck);
  const plan = (day: 'today' | 'tomorrow') => {
    tap();
    close();
    onPlan(day);
  };
  return (
    <View style={styles.row}>
      {isMoved ? (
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
          {isMoved ? (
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
