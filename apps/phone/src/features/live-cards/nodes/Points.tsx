/*
 * Lays out short texts as rows: a mark in a box one text line high, then the text in the room that
 * is left. The mark is a plain dot, or with `ordered` a number counted from one. Place sizes the
 * numbers by the count of all items, not by its own number.
 */
import { StyleSheet, View } from 'react-native';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { FirstLine } from '#/features/thread/steps/FirstLine';
import { inOwnDigits } from '#/i18n/digits';
import { look } from './card-look';

interface PointsProps {
  items: readonly string[];
  /** Numbers stand in place of the dots. */
  ordered?: boolean;
}

/** Short texts, each behind a dot or its number. */
export const Points = ({ items, ordered = false }: PointsProps) => (
  <View style={styles.points}>
    {items.map((item, index) => (
      <View key={index} {...spokenAs(verbatim(item))} style={styles.point}>
        <FirstLine height={type.ui.lineHeight}>
          {ordered ? <Place number={index + 1} of={items.length} /> : <View style={styles.dot} />}
        </FirstLine>
        <Text style={[look.text, look.fill]}>{verbatim(item)}</Text>
      </View>
    ))}
  </View>
);

/**
 * Room for one digit before font scaling. For 12 items Place reserves 2 * 9 + 5 = 23, for 9 items
 * only 14.
 */
const DIGIT_WIDTH = 9;

function Place({ number, of }: { number: number; of: number }) {
  // As wide as the last one, so that all texts begin at one line.
  const width = (String(of).length * DIGIT_WIDTH + 5) * useFontScale(CHROME_MAX_SCALE);
  // The number is capped at the same scale that widened its column. With two different caps, large
  // digits could outgrow the width or leave a hole beside it.
  return (
    <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={[look.number, { width, color: colors.textDim }]}>
      {verbatim(inOwnDigits(`${number}.`))}
    </Text>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    points: { gap: space(1.5) },
    point: { flexDirection: 'row', gap: space(2.5) },
    dot: { width: 5, height: 5, marginHorizontal: 1, borderRadius: 2.5, backgroundColor: colors.placeholder },
  }),
);
