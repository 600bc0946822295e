/*
 * Gives the sign-in screens their frame: a scrolling column within the safe area that shrinks as
 * the keyboard rises. The keyboard's height becomes padding at the bottom of the outer view, so
 * the scroll area ends above it.
 */
import { type PropsWithChildren, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { FieldScroll } from '#/design/fields/FieldScroll';
import { useKeyboardInset } from '#/design/fields/keyboard';
import type { ScrollView } from '#/design/surfaces/scrolling';
import { colors, space } from '#/design/theme';

interface SignInPageProps extends PropsWithChildren {
  /** With another one the page shows its top again. */
  form?: string;
}

/** A narrow column that stays clear of the keyboard. */
export function SignInPage({ form, children }: SignInPageProps) {
  const { top, bottom } = useSafeAreaInsets();
  const covered = useKeyboardInset();
  // Reads the shared value inside the animated style, so the padding follows the keyboard without
  // a React render for each frame.
  const aboveKeyboard = useAnimatedStyle(() => ({ paddingBottom: covered.value }));
  const scroller = useRef<ScrollView>(null);
  // Another form may be shorter or start with other fields, so the old scroll position would mean
  // nothing. Runs on mount too, where the page is at its top anyway. Without a `form` the position
  // is left alone.
  useEffect(() => {
    if (form) scroller.current?.scrollTo({ y: 0, animated: false });
  }, [form]);
  return (
    <Animated.View style={[styles.fill, { backgroundColor: colors.bg, paddingTop: top }, aboveKeyboard]}>
      <FieldScroll
        ref={scroller}
        // There is always something in it that a keyboard can reach.
        tabIndex={-1}
        style={styles.fill}
        contentContainerStyle={{ paddingHorizontal: space(6), paddingBottom: bottom + space(6) }}
        showsVerticalScrollIndicator={false}
        keyboardDismissMode="on-drag"
      >
        <View style={styles.column}>{children}</View>
      </FieldScroll>
    </Animated.View>
  );
}

/**
 * The column fills a narrow screen, and on a wide one it stops at 400 and stays centred.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  column: { width: '100%', maxWidth: 400, alignSelf: 'center' },
});
