/*
 * Draws a labelled line across the chat that can unfold the summary behind it. The mark decides
 * what it says and whether it opens at all: without a summary it is a plain line, with one it
 * becomes a button with a chevron. Whether it is open is kept under the id outside this component,
 * and each press stores the opposite of what is shown.
 */
import type { ContextMark } from '@ruvo/client/transcript/turns';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { TurningChevron } from '#/design/icons/TurningChevron';
import { fade } from '#/design/motion/entrances';
import { DURATION } from '#/design/motion/motion';
import { ScrollView } from '#/design/surfaces/scrolling';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Markdown } from '#/features/rich-text/Markdown';
import { sentenceGap } from '#/i18n/joined';
import { useKeptChoice } from '#/state/kept-choice';
import { CONTEXT_COPY } from './context-copy';

interface ContextDividerProps {
  /** By which its state is remembered. */
  id: string;
  /**
   * Its continued flag picks the label and the note, and its fallback flag adds one more sentence
   * to that note.
   */
  mark: ContextMark;
}

/** Where the assistant's memory of the chat begins: it knows what stands above only as a summary. */
export const ContextDivider = memo(({ id, mark }: ContextDividerProps) => {
  // Nothing is stored before the first press, and the default then makes it closed. The hook
  // stands before the early return below, because hooks must run in the same order even if a mark
  // gets its summary later.
  const [open = false, choose] = useKeptChoice(id);
  const { summary, continued, fallback } = mark;
  // Seen in the line and also read out as the button's name, so the two can't drift apart.
  const label = continued ? CONTEXT_COPY.continued : CONTEXT_COPY.summarized;
  // Built once, since the same content goes either into a plain view or into the button.
  const line = (
    <>
      <View style={styles.rule} />
      <Text maxFontSizeMultiplier={1.6} style={styles.label}>
        {label}
      </Text>
      {summary ? <TurningChevron open={open} size={11} /> : null}
      <View style={styles.rule} />
    </>
  );
  // An empty summary counts as none: there would be nothing to unfold.
  if (!summary) return <View style={styles.line}>{line}</View>;
  return (
    <View>
      <Target
        label={label}
        hint={open ? CONTEXT_COPY.hideSummary : CONTEXT_COPY.showSummary}
        expanded={open}
        hitSlop={6}
        onPress={() => {
          // Only a press by hand gives this feedback. Activation through onActivate changes the
          // state without it.
          tap();
          choose(!open);
        }}
        onActivate={() => choose(!open)}
        style={({ pressed }) => [styles.line, pressed && { opacity: 0.6 }]}
      >
        {line}
      </Target>
      {open ? (
        <Animated.View entering={fade(DURATION.base)} style={styles.body}>
          <Text style={styles.note}>
            {continued ? CONTEXT_COPY.continuedNote : CONTEXT_COPY.note}
            {fallback ? verbatim(sentenceGap()) : null}
            {fallback ? CONTEXT_COPY.fallback : null}
          </Text>
          <ScrollView nestedScrollEnabled style={styles.summary}>
            <Markdown text={summary} size="sm" tight />
          </ScrollView>
        </Animated.View>
      ) : null}
    </View>
  );
});

/**
 * The rules share the space that the label leaves, but keep at least 24 each, so a long label
 * shrinks and wraps instead of pushing them out. A long summary scrolls within 320, which is why
 * its scroller is allowed to nest inside the chat's.
 */
const styles = themed(() =>
  StyleSheet.create({
    line: { flexDirection: 'row', alignItems: 'center', gap: space(2), minHeight: height.lg },
    rule: { flex: 1, minWidth: 24, height: StyleSheet.hairlineWidth, backgroundColor: colors.borderStrong },
    label: { ...type.small, flexShrink: 1, textAlign: 'center', color: colors.textFaint },
    body: { gap: space(3), paddingBottom: space(3) },
    note: {
      ...type.small,
      alignSelf: 'center',
      maxWidth: '86%',
      textAlign: 'center',
      color: colors.textFaint,
    },
    summary: {
      maxHeight: 320,
      paddingStart: space(3),
      borderStartWidth: 2,
      borderStartColor: colors.border,
    },
  }),
);
