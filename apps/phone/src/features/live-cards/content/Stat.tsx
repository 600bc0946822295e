/*
 * Shows key figures side by side through Tiles, each with a label above it and, if given, a change
 * and a detail below. Only the change takes the colour of the tone: the figure itself keeps the
 * normal text colour.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { Platform, StyleSheet, View } from 'react-native';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { look } from '#/features/live-cards/nodes/card-look';
import { Tiles } from './Tiles';
import { toneColors } from './tone-colors';

/** Figures that count. */
export const Stat = ({ n: { items } }: { n: NodeOf<'stat'> }) => (
  <Tiles>
    {items.map((item, index) => (
      <Figure key={index} {...item} />
    ))}
  </Tiles>
);

/** Phones make a figure smaller that is too long for its line. Browsers can't. */
const VALUE_LINES = Platform.OS === 'web' ? 2 : 1;

/**
 * The four texts are spoken as one, in the order they are seen. On a phone a long value shrinks to
 * half its size at most, from 22 to 11, and is cut after that.
 */
function Figure({ label, value, delta, detail, tone }: NodeOf<'stat'>['items'][number]) {
  // Both limits are read before the optional texts are tested, as hooks must run in the same order
  // at each drawing.
  const oneLine = useMostLines(1);
  const twoLines = useMostLines(2);
  return (
    <View
      {...spokenAs(
        speak(verbatim(label), verbatim(value), delta && verbatim(delta), detail && verbatim(detail)),
      )}
    >
      <Text numberOfLines={oneLine} style={look.detail}>
        {verbatim(label)}
      </Text>
      <Text numberOfLines={VALUE_LINES} adjustsFontSizeToFit minimumFontScale={0.5} style={styles.value}>
        {verbatim(value)}
      </Text>
      {delta ? (
        <Text numberOfLines={oneLine} style={[look.number, styles.delta, { color: toneColors(tone).text }]}>
          {verbatim(delta)}
        </Text>
      ) : null}
      {detail ? (
        <Text numberOfLines={twoLines} style={look.detail}>
          {verbatim(detail)}
        </Text>
      ) : null}
    </View>
  );
}

/**
 * Tabular digits are all equally wide, so a value keeps its width when one digit replaces another.
 */
const styles = themed(() =>
  StyleSheet.create({
    value: {
      fontSize: 22,
      lineHeight: 28,
      fontWeight: weight.semibold,
      letterSpacing: -0.4,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    delta: { fontWeight: weight.medium },
  }),
);
