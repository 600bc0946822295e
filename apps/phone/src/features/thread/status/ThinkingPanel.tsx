/*
 * Shows the assistant's reasoning under a header that folds it away. The header shimmers while
 * text arrives, and a closed panel adds a one-line preview. A stored choice beats the live state,
 * and without one the panel opens and closes along with it. The open body is a small scroller of
 * its own that keeps to the newest text until its reader scrolls up.
 */
import { thoughtPreview } from '@ruvo/client/transcript/previews';
import { memo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { TurningChevron } from '#/design/icons/TurningChevron';
import { fade } from '#/design/motion/entrances';
import { DURATION } from '#/design/motion/motion';
import { ScrollView } from '#/design/surfaces/scrolling';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { useKeptChoice } from '#/state/kept-choice';
import { Shimmer } from './Shimmer';

interface ThinkingPanelProps {
  /** By which the panel's state is remembered. */
  id: string;
  /**
   * May grow from one render to the next while it is live.
   */
  text: string;
  /** Reasoning arrives now. */
  live: boolean;
}

/**
 * Limits the characters handed to the preview. The header then cuts them to what fits in one line.
 */
const PREVIEW_MAX = 140;

/** What the assistant thought. It is open while that arrives, unless its reader wants it otherwise. */
export const ThinkingPanel = memo(({ id, text, live }: ThinkingPanelProps) => {
  const [choice, choose] = useKeptChoice(id);
  // It has to be ?? and not ||, since a stored false must win over live. Without a choice, the
  // panel closes by itself once live turns false. After a choice of true, it stays open.
  const open = choice ?? live;
  return (
    <View>
      <Target
        label={open ? 'Hide thinking' : 'Show thinking'}
        expanded={open}
        hitSlop={8}
        onPress={() => {
          tap();
          // Stores the opposite of what is seen, so the first press on a live panel keeps it
          // closed while more text comes in.
          choose(!open);
        }}
        onActivate={() => choose(!open)}
        style={({ pressed }) => [styles.header, pressed && { opacity: 0.6 }]}
      >
        {live ? (
          <Shimmer text="Thinking…" />
        ) : (
          <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.label}>
            Thought
          </Text>
        )}
        <TurningChevron open={open} size={12} />
        {open ? null : (
          <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.preview}>
            {verbatim(thoughtPreview(text, PREVIEW_MAX))}
          </Text>
        )}
      </Target>
      {open ? <Thoughts text={text} /> : null}
    </View>
  );
});

/** How near to the end somebody must be to see what comes. */
const NEAR = 24;

/**
 * Mounted only while the panel is open, so each opening begins by following the end again,
 * wherever its reader had scrolled to before.
 */
function Thoughts({ text }: { text: string }) {
  const scroller = useRef<ScrollView>(null);
  // A ref, because scroll events change it often and nothing on screen depends on it.
  const following = useRef(true);
  return (
    <Animated.View entering={fade(DURATION.base)}>
      <ScrollView
        ref={scroller}
        nestedScrollEnabled
        scrollEventThrottle={32}
        onScroll={({ nativeEvent: { contentOffset, contentSize, layoutMeasurement } }) => {
          // With 500 of content, a height of 200 and an offset of 280, 20 are left, so it follows.
          // At an offset of 270, 30 are left and it stops. Text that is shorter than the box gives
          // a negative rest and follows too.
          following.current = contentSize.height - layoutMeasurement.height - contentOffset.y < NEAR;
        }}
        onContentSizeChange={() => {
          // Relies on what the last scroll event found, before the text grew. Measured only now, a
          // long new paragraph would look as if the reader had scrolled away. The jump isn't
          // animated, so quick additions don't start one animation over another.
          if (following.current) scroller.current?.scrollToEnd({ animated: false });
        }}
        style={styles.body}
      >
        <Text selectable style={styles.thoughts}>
          {verbatim(text)}
        </Text>
      </ScrollView>
    </Animated.View>
  );
}

/**
 * The limit of 200 on the body is what makes it scroll. Without it, the panel would grow along
 * with the text.
 */
const styles = themed(() =>
  StyleSheet.create({
    header: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: height.sm },
    label: { ...type.small, fontWeight: weight.medium },
    preview: { ...type.small, flex: 1, color: colors.textFaint },
    body: {
      maxHeight: 200,
      marginTop: space(1),
      paddingStart: space(3),
      borderStartWidth: 2,
      borderStartColor: colors.border,
    },
    thoughts: { fontSize: 14, lineHeight: 20, color: colors.textDim },
  }),
);
