/*
 * Lays out a name, a track and the current value in one row. It keeps no value itself: the track
 * reports through `onChange`, and the new number comes back as `value`.
 */
import { StyleSheet, View } from 'react-native';
import { SliderTrack } from '#/design/fields/SliderTrack';
import { sliderLabel } from '#/design/fields/slider-values';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, font, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { lt } from '#/i18n/chart-texts';

interface SliderProps {
  name: string;
  min: number;
  max: number;
  /**
   * Also decides the digits shown: 3.5 with a step of 0.5 reads "3.5", while 3.3 without a step
   * reads "3.30".
   */
  step?: number;
  value: number;
  onChange: (value: number) => void;
}

/** Moves one number of a formula. */
export function Slider({ name, ...track }: SliderProps) {
  // Made once for both the track and the text beside it, so the two can't disagree. That text has
  // a least width and digits of equal width, which keeps the track steady as the number changes.
  const shown = sliderLabel(track.value, track.step);
  return (
    <View style={styles.row}>
      <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.name}>
        {verbatim(name)}
      </Text>
      <SliderTrack {...track} label={verbatim(lt('slider', { name }))} shown={shown} />
      <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.value}>
        {verbatim(shown)}
      </Text>
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    // Numbers grow to the right in every language.
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(3),
      minHeight: 40,
      paddingHorizontal: space(3),
      direction: 'ltr',
    },
    name: {
      minWidth: 14,
      fontFamily: font.math,
      fontStyle: 'italic',
      fontSize: size.input,
      color: colors.text,
    },
    value: { ...type.small, minWidth: 44, textAlign: 'right', fontVariant: ['tabular-nums'] },
  }),
);
