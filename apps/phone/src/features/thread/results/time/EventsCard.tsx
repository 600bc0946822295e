/*
 * Shows the events from a tool result as a card: a count in the title, up to four rows with time
 * and title, and a button to the calendar. The result is unchecked data, so it passes through the
 * helpers of `time-result` first. What the starts have in common then decides how much each row
 * says about its time.
 */
import { fmtTime } from '@ruvo/client/time/time-formats';
import { type JsonRecord, textOf as textIn } from '@ruvo/protocol/values/json-record';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { ResultCard } from '#/features/thread/results/ResultCard';
import { trn } from '#/i18n/lookup';
import { CardActions } from './CardActions';
import { countWith, dayText, eventTimeText, isMoment, isTime, recordsIn } from './time-result';

const SHOWN = 4;

/** The events that the assistant has found. */
export function EventsCard({ result }: { result: JsonRecord }) {
  const events = recordsIn(result.events);
  // Counts the events that the result mentions but doesn't list: ten listed with `more: 5` gives
  // "15 events" above four rows.
  const count = countWith(events, result.more);
  const lines = useMostLines(1);
  // Looks at all events, also those beyond the shown rows. A start that can't be read counts as a
  // day of its own (`false`), so one dated and one undated event make two.
  const onOneDay = new Set(events.map(({ start }) => isTime(start) && dayText(start))).size < 2;
  // The day is left out when all share it.
  const whenText = (start: unknown) => {
    if (isTime(start) && !onOneDay) return verbatim(eventTimeText({ start, allDay: !isMoment(start) }));
    return isMoment(start) ? verbatim(fmtTime(Date.parse(start))) : 'All day';
  };
  return (
    <ResultCard icon="calendar-outline" title={verbatim(trn(count, 'one:{n} event|other:{n} events'))}>
      {events.length > 0 ? (
        <View style={styles.events}>
          {events.slice(0, SHOWN).map(({ title, start }, index) => (
            <View key={index} style={styles.event}>
              <Text style={styles.time}>{whenText(start)}</Text>
              <Text numberOfLines={lines} style={styles.title}>
                {verbatim(textIn(title))}
              </Text>
            </View>
          ))}
        </View>
      ) : null}
      <CardActions>
        <Button
          kind="secondary"
          size="sm"
          title="Open calendar"
          onPress={() => router.navigate('/calendar')}
        />
      </CardActions>
    </ResultCard>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    events: { gap: space(2) },
    event: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space(3) },
    time: { ...type.small, minWidth: 64, fontVariant: ['tabular-nums'] },
    title: { ...type.small, flexGrow: 1, flexShrink: 1, flexBasis: 120, color: colors.text },
  }),
);
