/*
 * Draws a wrapping row with up to two parts: a chip that counts the cards due and opens the review
 * screen, and one line of text on what the chat is about. The count comes through useDueCount,
 * which loads it with countDue and falls back on a module-wide map until an answer is there.
 * Because countDue writes each count into that map, a bar mounted later can start from the number
 * the last successful load found. With neither part to show, nothing is rendered.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { hitSlopFor } from '#/design/buttons/touch-area';
import { Icon } from '#/design/icons/Icon';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { textWidth } from '#/design/text/text-width';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, size, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { edu } from '#/features/learning/edu';
import { keptMap } from '#/features/learning/kept';
import { useEdu } from '#/features/learning/useEdu';
import { tr, trn } from '#/i18n/lookup';

/** With less room beside the cards, what the chat is about goes below them. */
const CONTEXT_WIDTH = 140;

interface StudyBarProps {
  context?: string;
  /** There is only room for what the chat is about. */
  brief: boolean;
}

/** Above the composer: how many cards wait, and what the chat is about. */
export function StudyBar({ context, brief }: StudyBarProps) {
  // Called even when `brief` hides the chip, because hooks must run in the same order on each
  // render.
  const count = useDueCount();
  const due = brief ? 0 : count;
  // Multiplies the flexBasis of the context. At a scale of 1.2, a text measured as 90 wide asks
  // for 108, while one of 300 is first held at 140 and asks for 168. When that doesn't fit beside
  // the chip, flexWrap moves it to the next line.
  const scale = useFontScale(CHROME_MAX_SCALE);
  // Stands below the hooks, so that leaving early doesn't change how many of them run.
  if (due === 0 && !context) return null;
  const cards = trn(due, 'one:{n} card due|other:{n} cards due');
  const review = tr('Review¦cards');
  return (
    <View style={styles.bar}>
      {due > 0 ? (
        <Press
          hitSlop={hitSlopFor(height.chip)}
          accessibilityLabel={verbatim(`${cards}. ${review}`)}
          onPress={() => router.navigate('/learn/review')}
          style={styles.chip}
        >
          <Icon name="albums-outline" size={14} color={colors.textDim} />
          <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.count}>
            {verbatim(`${cards} · `)}
            <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.review}>
              {verbatim(review)}
            </Text>
          </Text>
        </Press>
      ) : null}
      {context ? (
        <Text
          numberOfLines={1}
          maxFontSizeMultiplier={CHROME_MAX_SCALE}
          style={[
            styles.context,
            { flexBasis: scale * Math.min(textWidth(context, size.label), CONTEXT_WIDTH) },
          ]}
        >
          {verbatim(context)}
        </Text>
      ) : null}
    </View>
  );
}

/** The last count. The next chat begins with it, so that nothing moves when the answer comes. */
const last = keptMap<number>();

async function countDue(): Promise<number> {
  // Only the counts are read, so the request asks for no more than one entry.
  const { counts } = await edu.reviewDue({ limit: 1 });
  const due = counts.new + counts.learning + counts.review;
  // Reached only when the request succeeded, so a failed one leaves the earlier number in place.
  last.set('due', due);
  return due;
}

/**
 * A loaded count wins, even when it is 0. Before there is one, the kept count stands in, and with
 * neither the result is 0, which draws no chip.
 */
const useDueCount = () => useEdu(countDue).data ?? last.get('due') ?? 0;

const styles = themed(() =>
  StyleSheet.create({
    bar: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: space(3),
      rowGap: space(1),
      paddingHorizontal: space(2),
    },
    chip: {
      flexDirection: 'row',
      alignItems: 'center',
      maxWidth: '100%',
      gap: space(1.5),
      minHeight: height.chip,
      paddingHorizontal: space(3),
      borderRadius: radius.full,
      backgroundColor: colors.hover,
    },
    count: { flexShrink: 1, fontSize: size.label, color: colors.textDim },
    review: { fontWeight: weight.semibold, color: colors.accentStrong },
    context: { ...type.small, flexGrow: 1, flexShrink: 1, minWidth: 0 },
  }),
);
