/*
 * Lays out up to seven days as rows that share the same columns: name, icon, low, bar and high.
 * The bars' places come from dayRanges, worked out once for all shown rows and matched to them by
 * index. The caller passes the whole list, along with the asked day, which gets a background and
 * an undimmed low. For a screen reader, a row's name and outlook are put into one phrase.
 */
import { weekdayOf } from '@ruvo/client/results/card-formats';
import { dayRanges } from '@ruvo/client/results/day-ranges';
import type { WeatherDay } from '@ruvo/client/results/weather';
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { currentLocale, tr } from '#/i18n/lookup';
import { CONDITIONS, conditionIcon, outlook, temperature } from './weather-words';

const MOST = 7;

interface DaysProps {
  days: WeatherDay[];
  /** The day that the user wanted to know about. */
  asked?: WeatherDay;
}

/** Each day with a bar that tells how warm it gets, beside the others. */
export function Days({ days, asked }: DaysProps) {
  // Ranges are taken from this cut list, so a hot eighth day can't squeeze the bars of the seven
  // that are seen. The asked day is found by identity, not by date: a copy of it would mark no
  // row, and neither does a day after the seventh.
  const shown = days.slice(0, MOST);
  const ranges = dayRanges(shown);
  // The text's growth is capped by the same constant, so columns and figures grow together. At a
  // scale of 1.2, the name gets 79.2 and each figure 40.8, the same in every row, which keeps the
  // bars in line.
  const scale = useFontScale(ROW_MAX_SCALE);
  return (
    <View role="group" aria-label={tr('Next days')}>
      {shown.map((day, index) => {
        const isFirst = index === 0;
        // The first row is called today whatever its date says, so the list has to begin with
        // today.
        const name = isFirst ? tr('Today¦short') : weekdayOf(day.date, currentLocale());
        // Both are shares of the track: a start of 0.25 and a length of 0.5 fill it from 25% to
        // 75%. A row without a range fills the whole track.
        const { start = 0, length = 1 } = ranges[index] ?? {};
        return (
          <View
            key={index}
            {...spokenAs(speak(isFirst ? 'Today' : verbatim(name), verbatim(outlook(day.icon, day))))}
            style={[styles.day, day === asked && styles.asked]}
          >
            <Text
              numberOfLines={1}
              maxFontSizeMultiplier={ROW_MAX_SCALE}
              style={[styles.name, { width: 66 * scale }]}
            >
              {verbatim(name)}
            </Text>
            <View role="img" aria-label={tr(CONDITIONS[day.icon].name)}>
              <Icon name={conditionIcon(day.icon)} size={20} color={colors.textDim} />
            </View>
            <Degrees value={day.lo} width={34 * scale} isDim={day !== asked} />
            <View style={styles.track}>
              <View style={[styles.range, { start: `${start * 100}%`, width: `${length * 100}%` }]} />
            </View>
            <Degrees value={day.hi} width={34 * scale} />
          </View>
        );
      })}
    </View>
  );
}

/**
 * A missing value still takes up its column, with a dash in it.
 */
const Degrees = ({ value, width, isDim }: { value?: number; width: number; isDim?: boolean }) => (
  <Text maxFontSizeMultiplier={ROW_MAX_SCALE} style={[styles.degrees, { width }, isDim && styles.dim]}>
    {verbatim(temperature(value))}
  </Text>
);

/**
 * The row's negative margin cancels its padding: the asked day's background reaches out on both
 * sides while its text stays in line with the rest of the card.
 */
const styles = themed(() =>
  StyleSheet.create({
    day: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2),
      minHeight: height.lg,
      marginHorizontal: -space(2),
      paddingHorizontal: space(2),
      borderRadius: radius.md,
    },
    asked: { backgroundColor: colors.pressed },
    name: { ...type.ui, fontWeight: weight.medium },
    degrees: { ...type.ui, textAlign: 'center', fontVariant: ['tabular-nums'] },
    dim: { color: colors.textDim },
    track: {
      flex: 1,
      height: 4,
      borderRadius: radius.full,
      backgroundColor: colors.hover,
      overflow: 'hidden',
    },
    range: {
      position: 'absolute',
      top: 0,
      bottom: 0,
      borderRadius: radius.full,
      backgroundColor: colors.accent,
    },
  }),
);
