import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { TRANSITION } from '#/design/motion/transition';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, height, size, space, weight } from '#/design/theme';
import { themed } from '#/design/themed';

export interface HeaderProps {
  title?: Words;
  right?: ReactNode;
  /** The page is scrolled: a hairline separates it from the header. */
  scrolled?: boolean;
  /** The page begins with a title of its own, so the header's shows only once that one is out of sight. */
  largeTitle?: boolean;
  /** The background, where it isn't the page's. */
  surface?: string;
}

interface HeaderBarProps extends HeaderProps {
  left: ReactNode;
  titleNode?: ReactNode;
}

/** What the headers of all screens share: a slot at either end and the title between them. */
export function HeaderBar({
  title,
  titleNode,
  left,
  right,
  scrolled = false,
  largeTitle = false,
  surface = colors.bg,
}: HeaderBarProps) {
  const { top } = useSafeAreaInsets();
  const titleShown = scrolled || !largeTitle;
  return (
    <View style={{ paddingTop: top, backgroundColor: surface }}>
      <View style={styles.bar}>
        <View style={styles.slot}>{left}</View>
        <Animated.View
          aria-hidden={!titleShown}
          style={[styles.middle, titleShown ? styles.shown : styles.below, TRANSITION]}
        >
          {titleNode ?? (title ? <HeaderTitle>{title}</HeaderTitle> : null)}
        </Animated.View>
        <View style={[styles.slot, styles.end, right ? styles.full : undefined]}>{right}</View>
      </View>
      <Animated.View style={[styles.line, { opacity: scrolled ? 1 : 0 }, TRANSITION]} />
    </View>
  );
}

/** Names the page. */
export const HeaderTitle = ({ children }: { children: Words }) => (
  <Text
    role="heading"
    aria-level={1}
    numberOfLines={1}
    maxFontSizeMultiplier={CHROME_MAX_SCALE}
    style={styles.title}
  >
    {children}
  </Text>
);

const styles = themed(() =>
  StyleSheet.create({
    bar: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(1),
      minHeight: height.lg,
      paddingHorizontal: space(2),
    },
    // As wide as two buttons, at both ends, which keeps the title in the middle. What is free of it goes to a long title.
    slot: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(1),
      flexBasis: 76,
      flexShrink: 1e5,
      minWidth: height.md,
    },
    end: { justifyContent: 'flex-end', minWidth: 0 },
    full: { flexBasis: 'auto', flexShrink: 0, minWidth: 76 },
    middle: { flexGrow: 1, flexShrink: 1, alignItems: 'center' },
    shown: { opacity: 1, transform: [{ translateY: 0 }] },
    below: { opacity: 0, transform: [{ translateY: 4 }], pointerEvents: 'none' },
    title: { fontSize: size.input, fontWeight: weight.semibold, color: colors.text, textAlign: 'center' },
    line: {
      position: 'absolute',
      bottom: 0,
      start: 0,
      end: 0,
      height: StyleSheet.hairlineWidth,
      backgroundColor: colors.border,
    },
  }),
);
