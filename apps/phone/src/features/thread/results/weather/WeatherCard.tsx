/*
 * Puts a whole weather answer into one card: the present state in the header, then single facts,
 * the asked day, the hours, the days and the data's origin. Each part below the header is left out
 * when there is nothing to show in it. All wording comes from weather-words, so this component
 * mostly decides what appears and hands the lists on to Hours and Days.
 */
import { weekdayOf } from '@ruvo/client/results/card-formats';
import type { WeatherCardData } from '@ruvo/client/results/weather';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { UseLocation } from '#/features/thread/results/location/UseLocation';
import { ResultCard } from '#/features/thread/results/ResultCard';
import { joined } from '#/i18n/joined';
import { currentLocale, trf } from '#/i18n/lookup';
import { Days } from './Days';
import { Hours } from './Hours';
import { conditionIcon, facts, origin, outlook, temperature } from './weather-words';

/** The weather at a place: now, in the next hours and on the next days. */
export const WeatherCard = memo(({ w }: { w: WeatherCardData }) => {
  // The subtitle joins the present condition with the high and low of daily[0], so the days must
  // start with today. An empty list just leaves out the high and low. A single day gets no list of
  // its own, as the subtitle has told its temperatures already.
  const { location, current, hourly, daily, focusDate, askLocation } = w;
  const isBright = current.icon === 'clear' || current.icon === 'partly';
  // Days compares by identity, so it must get this very object out of the list. A focusDate that
  // matches no day, or none at all, leaves out both the box and the marked row.
  const asked = daily.find(({ date }) => date === focusDate);
  // Used for the large figure and for its spoken label, which adds the word that sighted users get
  // from the layout.
  const now = temperature(current.temp);
  // The foot is there for the note, for the location button or for both.
  const note = origin(w);
  return (
    <ResultCard
      icon={conditionIcon(current.icon, current.is_day)}
      iconColor={isBright ? colors.warning : colors.accent}
      title={verbatim(location.name)}
      subtitle={verbatim(outlook(current.icon, daily[0]))}
      right={
        <Text
          maxFontSizeMultiplier={TITLE_MAX_SCALE}
          aria-label={verbatim(trf('Now {temp}', { temp: now }))}
          style={styles.now}
        >
          {verbatim(now)}
        </Text>
      }
    >
      {facts(w) ? <Text style={type.small}>{verbatim(facts(w))}</Text> : null}
      {asked ? (
        <View style={styles.asked}>
          <Icon name={conditionIcon(asked.icon)} size={18} color={colors.accent} />
          <Text style={styles.askedText}>
            {verbatim(joined(weekdayOf(asked.date, currentLocale(), 'long'), outlook(asked.icon, asked)))}
          </Text>
        </View>
      ) : null}
      {hourly.length > 0 ? <Hours hours={hourly} /> : null}
      {daily.length > 1 ? <Days days={daily} asked={asked} /> : null}
      {note || askLocation ? (
        <View style={styles.foot}>
          {note ? <Text style={styles.note}>{verbatim(note)}</Text> : null}
          {askLocation ? <UseLocation purpose="weather" kind="secondary" /> : null}
        </View>
      ) : null}
    </ResultCard>
  );
});

/**
 * The foot may wrap: where note and button don't fit side by side, the button moves to a line
 * below.
 */
const styles = themed(() =>
  StyleSheet.create({
    now: {
      fontSize: 34,
      lineHeight: 40,
      fontWeight: weight.regular,
      letterSpacing: -1,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    asked: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2),
      paddingVertical: space(2),
      paddingHorizontal: space(3),
      borderRadius: radius.md,
      backgroundColor: colors.accentSoft,
    },
    askedText: { ...type.ui, flex: 1 },
    foot: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: space(3),
    },
    note: { ...type.caption, flexShrink: 1 },
  }),
);
