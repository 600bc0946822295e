/*
 * Shows the coming hours as a strip of equally wide columns that scrolls sideways. The strip works
 * out one width for all columns and cuts the list, and each column turns its hour into a label, an
 * icon and a temperature. Those three are also put into one phrase for a screen reader.
 */
import { hourOf } from '@ruvo/client/results/card-formats';
import type { WeatherHour } from '@ruvo/client/results/weather';
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { SidewaysScroll } from '#/features/rich-text/SidewaysScroll';
import { tr } from '#/i18n/lookup';
import { numberLocale } from '#/i18n/number-text';
import { CONDITIONS, conditionIcon, temperature } from './weather-words';

const MOST = 12;
/**
 * Before the user's font size is taken into account.
 */
const WIDTH = 48;

export function Hours({ hours }: { hours: WeatherHour[] }) {
  // Capped like the text inside, so a column never grows faster than its words. A scale of 1.25
  // makes it 60 wide.
  const width = WIDTH * useFontScale(CHROME_MAX_SCALE);
  return (
    <View role="group" aria-label={tr('Next hours')} style={styles.hours}>
      <SidewaysScroll contentStyle={styles.strip}>
        {hours.slice(0, MOST).map((hour, index) => (
          <Hour key={index} hour={hour} isFirst={index === 0} width={width} />
        ))}
      </SidewaysScroll>
    </View>
  );
}

function Hour({ hour, isFirst, width }: { hour: WeatherHour; isFirst: boolean; width: number }) {
  // The first column says now without a look at its time, so the list must start with the current
  // hour. It is also the one with a background.
  const label = isFirst ? tr('Now') : hourOf(hour.time, numberLocale());
  // This name is still the untranslated key: it goes to speak as it is, but has to pass through tr
  // for the icon's label.
  const { name } = CONDITIONS[hour.icon];
  // Made once, so that what is read aloud is the same as what is seen.
  const degrees = temperature(hour.temp);
  return (
    <View
      {...spokenAs(speak(verbatim(label), name, verbatim(degrees)))}
      style={[styles.hour, { width }, isFirst && styles.now]}
    >
      <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.label}>
        {verbatim(label)}
      </Text>
      <View role="img" aria-label={tr(name)}>
        <Icon name={conditionIcon(hour.icon, hour.is_day)} size={20} color={colors.textDim} />
      </View>
      <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.degrees}>
        {verbatim(degrees)}
      </Text>
    </View>
  );
}

/**
 * With a margin of -space(4) and a padding of space(3), the first column starts space(1) outside
 * the card's text. As its content is centred, the background of the first hour has room without
 * pushing the strip inwards.
 */
const styles = themed(() =>
  StyleSheet.create({
    // Reaches to the card's edges, so that what is scrolled doesn't end in the middle of nothing.
    hours: { marginHorizontal: -space(4) },
    strip: { paddingHorizontal: space(3) },
    hour: { alignItems: 'center', gap: space(1.5), paddingVertical: space(2), borderRadius: radius.md },
    now: { backgroundColor: colors.hover },
    label: { ...type.caption, color: colors.textDim },
    degrees: { ...type.ui, fontWeight: weight.medium, fontVariant: ['tabular-nums'] },
  }),
);
