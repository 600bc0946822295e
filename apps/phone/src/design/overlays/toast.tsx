// Short notices near the bottom of the screen, one at a time: "Saved", or what just went wrong.
import { useRef } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { FadeOut, useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { useKeyboardInset } from '#/design/fields/keyboard';
import { Icon, type IconName } from '#/design/icons/Icon';
import { rise } from '#/design/motion/entrances';
import { DURATION, easeIn, motion } from '#/design/motion/motion';
import { announce } from '#/design/text/announce';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, depth, font, radius, size, space, weight } from '#/design/theme';
import { themed } from '#/design/themed';

interface Toast {
  id: number;
  text: Words;
  icon: IconName;
  /** It must not be missed, and may take more than two lines. So it stands at the top, where nobody writes. */
  lasts?: boolean;
  /** What it must not cover, as it stands on the screen. */
  beside?: Pick<DOMRect, 'top' | 'bottom'>;
}

/** Above the end of the screen, and at most so high. */
const [LIFT, HIGHEST] = [space(20), 60];
/** Under the header. */
const TOP = space(16);

const SHOWN_FOR = 2400;
const LASTING = 10_000;

const current = createStore<Toast | undefined>(() => undefined);
let raised = 0;
let passing: ReturnType<typeof setTimeout> | undefined;

/** Shows a notice for a moment and has it spoken. Failures take the icon "alert-circle". */
export function toast(
  text: Words,
  icon: IconName = 'checkmark-circle',
  { lasts, beside }: Pick<Toast, 'lasts' | 'beside'> = {},
) {
  announce(text);
  raised += 1;
  current.setState({ id: raised, text, icon, lasts, beside }, true);
  clearTimeout(passing);
  passing = setTimeout(() => current.setState(undefined, true), lasts ? LASTING : SHOWN_FOR);
}

/** Shows the toasts. Belongs after the screens, so that it is drawn over them. */
export function ToastHost() {
  const shown = useStore(current);
  // One that is fading stays where it was.
  const last = useRef(shown);
  if (shown) last.current = shown;
  const { beside, lasts } = last.current ?? {};
  const { top, bottom } = useSafeAreaInsets();
  const end = useWindowDimensions().height;
  const usual = end - bottom - LIFT;
  const isInTheWay = beside && beside.top < usual && beside.bottom > usual - HIGHEST;
  const keyboard = useKeyboardInset();
  const aboveKeyboard = useAnimatedStyle(() => ({
    transform: [{ translateY: Math.min(0, bottom - keyboard.value) }],
  }));
  // No live region: the toast was announced already and would be spoken twice.
  return (
    <Animated.View
      testID="toast"
      style={[
        styles.place,
        lasts
          ? { top: top + TOP }
          : [{ bottom: end - (isInTheWay ? beside.top - space(2) : usual) }, aboveKeyboard],
      ]}
    >
      {shown ? (
        <Animated.View
          key={shown.id}
          entering={rise(DURATION.base, 8)}
          exiting={motion(FadeOut.duration(DURATION.fast).easing(easeIn))}
          style={[styles.layer, lasts ? styles.fromTop : styles.fromBottom]}
        >
          <View style={styles.toast}>
            <Icon name={shown.icon} size={16} color={colors.accentStrong} />
            <Text numberOfLines={shown.lasts ? undefined : 2} style={styles.text}>
              {shown.text}
            </Text>
          </View>
        </Animated.View>
      ) : null}
    </Animated.View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    place: { position: 'absolute', start: 16, end: 16, pointerEvents: 'none' },
    // Each in a layer of its own, so that none moves another that is still fading.
    layer: { position: 'absolute', start: 0, end: 0, alignItems: 'center' },
    fromTop: { top: 0 },
    fromBottom: { bottom: 0 },
    toast: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
      minHeight: 40,
      // A browser would make room for the longest word.
      maxWidth: '100%',
      paddingVertical: 10,
      paddingHorizontal: 16,
      borderRadius: radius.full,
      backgroundColor: colors.float,
      ...depth.e2,
    },
    text: {
      flexShrink: 1,
      minWidth: 0,
      maxWidth: 360,
      fontSize: size.ui,
      lineHeight: 20,
      fontWeight: weight.medium,
      fontFamily: font.text,
      color: colors.text,
    },
  }),
);
