/*
 * Draws a message bar that fades in when `text` arrives and out when it goes. The outer `Live`
 * stays mounted throughout, and only the bar within it is added and removed. While there is no
 * text, the wrapper is positioned absolutely, so it takes no space and no gap in its parent. The
 * window's width and the user's font scale then decide how mark, text and action are laid out.
 */
import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { FadeOut } from 'react-native-reanimated';
import { fade } from '#/design/motion/entrances';
import { DURATION, motion } from '#/design/motion/motion';
import { useFontScale } from '#/design/text/font-scale';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';

interface NoticeBarProps {
  /** Null while there is nothing to say. */
  text: Words | null;
  mark: ReactNode;
  /** "accent" offers something. */
  tone?: 'warn' | 'accent';
  /** A button. It goes below the text where there is little room. */
  action?: ReactNode;
}

/**
 * Counted on the window, not the bar: at 600 the action stands beside the text, at 599 below it.
 */
const WIDE = 600;

/** A line that comes and goes by itself, and is spoken when it comes. */
export function NoticeBar({ text, mark, tone, action }: NoticeBarProps) {
  const isWide = useWindowDimensions().width >= WIDE;
  // The text sets no limit to its enlargement, so none is set here. The mark's box is as tall as
  // one line, which keeps the mark level with the first line when an action is present.
  const line = type.small.lineHeight * useFontScale(Number.POSITIVE_INFINITY);
  return (
    <Live style={!text && { position: 'absolute' }}>
      {text ? (
        <Animated.View
          entering={fade(DURATION.base)}
          exiting={motion(FadeOut.duration(DURATION.fast))}
          style={[styles.bar, tone && styles[tone], !action && { alignItems: 'center' }]}
        >
          <View style={{ height: line, justifyContent: 'center' }}>{mark}</View>
          <View style={[styles.content, isWide && styles.wide]}>
            <Text
              style={[
                styles.text,
                tone && { color: tone === 'warn' ? colors.warnText : colors.text },
                isWide && { flex: 1 },
              ]}
            >
              {text}
            </Text>
            {action}
          </View>
        </Animated.View>
      ) : null}
    </Live>
  );
}

/**
 * `warn` and `accent` are looked up by the value of `tone`, so the names must match.
 */
const styles = themed(() =>
  StyleSheet.create({
    bar: {
      flexDirection: 'row',
      gap: space(2),
      paddingVertical: space(2),
      paddingHorizontal: space(3),
      borderRadius: radius.md,
      backgroundColor: colors.surface,
    },
    warn: { backgroundColor: colors.warnSoft },
    accent: { backgroundColor: colors.accentSoft },
    text: { ...type.small },
    content: { flex: 1, alignItems: 'flex-start', gap: space(2) },
    wide: { flexDirection: 'row', alignItems: 'center' },
  }),
);
