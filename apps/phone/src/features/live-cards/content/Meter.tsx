/*
 * Draws a labelled bar that shows how full something is. The numbers come from meterReading, so
 * the bar, the text beside it and what a screen reader is told share one source.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { StyleSheet, View } from 'react-native';
import { ProgressBar } from '#/design/status/ProgressBar';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, space } from '#/design/theme';
import { look, useStacked } from '#/features/live-cards/nodes/card-look';
import { meterReading } from './meter-reading';
import { toneColors } from './tone-colors';

export function Meter({ n }: { n: NodeOf<'meter'> }) {
  // Without a usable max this is 100, so a value of 33.25 fills 0.3325 of the bar and reads 33%.
  const { max, share, shown } = meterReading(n);
  // Stacked, the label and the reading stand below each other, and the limits on width are
  // dropped.
  const stacked = useStacked();
  return (
    <View
      accessible
      role="progressbar"
      aria-label={n.label}
      aria-valuemin={0}
      aria-valuemax={max}
      aria-valuenow={n.value}
      aria-valuetext={shown}
      style={{ gap: space(1.5) }}
    >
      <View style={!stacked && styles.head}>
        <Text numberOfLines={useMostLines(1)} style={[look.text, !stacked && look.fill]}>
          {verbatim(n.label)}
        </Text>
        <Text
          maxFontSizeMultiplier={CHROME_MAX_SCALE}
          style={[look.number, !stacked && styles.shown, { color: colors.textDim }]}
        >
          {verbatim(shown)}
        </Text>
      </View>
      <ProgressBar share={share} color={toneColors(n.tone).fill} />
    </View>
  );
}

/**
 * A long reading may take 60% of the row at most, which leaves the label the rest.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: space(3) },
  shown: { maxWidth: '60%' },
});
