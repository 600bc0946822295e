import { Children, createContext, type PropsWithChildren, type ReactNode, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { type CSSTransitionProperties, cubicBezier } from 'react-native-reanimated';
import { IconButton } from '#/design/buttons/IconButton';
import { useLimitedByKeyboard } from '#/design/fields/above-keyboard';
import { KEEPS_FOCUS } from '#/design/fields/keeps-focus';
import { DURATION, EASE, motion } from '#/design/motion/motion';
import { ScrollView } from '#/design/surfaces/scrolling';
import { useFontScale } from '#/design/text/font-scale';
import { colors, depth, height, radius, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { afterPress } from '#/platform/after-press';
import { lineOf } from './MessageField';

interface ComposerBoxProps extends PropsWithChildren {
  files: ReactNode;
  /** `isAmid`: it stands between the buttons, where it has less room. */
  field: (isAmid: boolean) => ReactNode;
  /** Can be seen as soon as somebody writes. */
  options: ReactNode;
  /** While nobody writes, one line is enough. */
  mayRest: boolean;
  focusedAtFirst: boolean;
  onFocusChange?: (focused: boolean) => void;
  /** The sheet with what can be added is open. */
  attaching: boolean;
  onAttach: () => void;
}

/** How wide the row of options is. */
export const OptionsRoom = createContext(Number.POSITIVE_INFINITY);

/** More than that would hide what is answered. */
const SHARE_OF_SCREEN = 0.45;

/**
 * The frame of the composer; its children are the buttons at the end. While nobody writes and nothing is written, all of it is
 * one line.
 */
export function ComposerBox({ files, field, options, mayRest, children, ...props }: ComposerBoxProps) {
  const { focusedAtFirst, onFocusChange, attaching, onAttach } = props;
  const [focused, setFocused] = useState(focusedAtFirst);
  /** An option opens a sheet, which takes the focus: it must not be gone when that closes. */
  const isChoosing = useRef(false);
  const hasFocus = useRef(focusedAtFirst);
  const [room, setRoom] = useState(Number.POSITIVE_INFINITY);
  const settle = () => {
    setFocused(hasFocus.current);
    onFocusChange?.(hasFocus.current);
  };
  const focus = (now: boolean) => {
    if (now) isChoosing.current = false;
    else if (isChoosing.current) return;
    hasFocus.current = now;
    afterPress(settle);
  };
  const line = lineOf(useFontScale(Number.POSITIVE_INFINITY));
  const isResting = mayRest && !focused;
  const amid = {
    marginBottom: -line,
    marginStart: BUTTON,
    marginEnd: BUTTON * Children.toArray(children).length,
  };
  return (
    <Animated.View
      onFocus={() => focus(true)}
      onBlur={() => focus(false)}
      style={[styles.box, focused && styles.raised, useLimitedByKeyboard(SHARE_OF_SCREEN)]}
    >
      {files}
      <Animated.View style={[styles.field, isResting && [styles.amid, amid], SETTLING]}>
        {field(isResting)}
      </Animated.View>
      <Animated.View style={[styles.bar, isResting && { height: line }, SETTLING]}>
        <IconButton glyph="plus" label="Attach" size={height.chip} active={attaching} onPress={onAttach} />
        <Animated.View
          aria-hidden={isResting}
          onStartShouldSetResponderCapture={() => {
            isChoosing.current = true;
            return false;
          }}
          style={[styles.options, isResting && styles.hidden, SETTLING]}
        >
          <ScrollView
            horizontal
            showsHorizontalScrollIndicator={false}
            contentContainerStyle={styles.row}
            onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width)}
          >
            <OptionsRoom value={room}>{options}</OptionsRoom>
          </ScrollView>
        </Animated.View>
        <View {...KEEPS_FOCUS} style={styles.buttons}>
          {children}
        </View>
      </Animated.View>
    </Animated.View>
  );
}

/** The width of one, with the room around it that a finger may hit. */
const BUTTON = height.lg;

const SETTLING = motion<CSSTransitionProperties>({
  transitionProperty: 'all',
  transitionDuration: DURATION.base,
  transitionTimingFunction: cubicBezier(...EASE),
});

/** In a browser, the Tab key passes by what can't be seen. */
const OUT_OF_REACH: object = { visibility: 'hidden' };

const styles = themed(() =>
  StyleSheet.create({
    box: {
      padding: space(1),
      borderRadius: radius.composer,
      backgroundColor: colors.surface,
      ...depth.e1,
    },
    raised: depth.e2,
    field: { flexShrink: 1, marginBottom: 0, marginStart: space(3), marginEnd: space(3) },
    // Between the buttons, over the options.
    amid: { zIndex: 1 },
    bar: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(1),
      height: height.lg,
      paddingHorizontal: 6,
    },
    options: { flex: 1, opacity: 1 },
    // High enough for the chips' touch areas.
    row: { alignItems: 'center', height: height.lg },
    hidden: { opacity: 0, ...OUT_OF_REACH },
    buttons: { flexDirection: 'row', alignItems: 'center', gap: BUTTON - height.chip },
  }),
);
