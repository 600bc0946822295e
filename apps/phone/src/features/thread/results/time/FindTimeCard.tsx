/*
 * Offers free times as buttons, of which one can become an event. The slots come from the tool
 * result, while what was picked comes from `useAccepted`, so the choice is still marked when the
 * card is drawn again. Pressing a button runs `book`, which hands the slot to `accept` under its
 * start as the mark. Once a slot is added or on its way, the other buttons are disabled.
 */
import type { JsonRecord } from '@ruvo/protocol/values/json-record';
import { isText } from '@ruvo/protocol/values/json-record';
import { use } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { toast } from '#/design/overlays/toast';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { CardPlace } from '#/features/thread/results/card-place';
import { ResultCard } from '#/features/thread/results/ResultCard';
import { stoodThere } from '#/features/time/events';
import { joined } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import { accept, useAccepted } from './accepted';
import { ALL_OVER, isSpan, recordsIn, type Span, spanText } from './time-result';
import { useAhead } from './useAhead';

interface FindTimeCardProps {
  result: JsonRecord;
  /** What the time is wanted for. */
  title: unknown;
}

/** Free times, of which one can be booked. */
export function FindTimeCard({ result, title }: FindTimeCardProps) {
  const place = use(CardPlace);
  const { added, sending } = useAccepted(place);
  // The first mark, with added ones before those still being sent; undefined while nothing is
  // picked, which is what lets the buttons be pressed.
  const [chosen] = [...added, ...sending];
  const slots = recordsIn(result.slots).filter(isSpan);
  const ahead = useAhead(slots);
  // The chosen slot stays on the card even when it is no longer ahead, so that the booking remains
  // visible.
  const offered = slots.filter((slot) => ahead.includes(slot) || slot.start === chosen);

  function iconOf({ start }: Span) {
    if (added.includes(start)) return 'checkmark';
    return sending.includes(start) ? 'time-outline' : undefined;
  }

  async function book({ start, end }: Span) {
    const event = { title: isText(title) ? title : textOf('Focus time'), start, end };
    // The starts of all slots, also of those no longer offered, tell `accept` that only one of
    // them is wanted.
    const choice = slots.map((slot) => slot.start);
    // Empty when the slot was refused or is already taken; then there is nothing to announce here.
    const [booked] = await accept(place, new Map([[start, event]]), choice);
    if (!booked) return;
    const done = 'Added to your calendar';
    // Another device may have booked another time.
    toast(stoodThere(booked) ? verbatim(joined(spanText(booked), tr(done))) : done);
  }

  return (
    <ResultCard icon="calendar-outline" title={slots.length > 0 ? 'Free times' : 'No free time found'}>
      {offered.length > 0 ? (
        <View style={styles.slots}>
          {offered.map((slot) => (
            <Button
              key={slot.start}
              kind="secondary"
              size="sm"
              icon={iconOf(slot)}
              title={verbatim(spanText(slot))}
              accessibilityLabel={
                sending.includes(slot.start) ? speak(verbatim(spanText(slot)), 'Adding…') : undefined
              }
              disabled={chosen !== undefined && slot.start !== chosen}
              onPress={chosen === undefined ? () => void book(slot) : undefined}
            />
          ))}
        </View>
      ) : null}
      {slots.length > 0 && offered.length === 0 ? <Text style={type.small}>{ALL_OVER}</Text> : null}
    </ResultCard>
  );
}

const styles = StyleSheet.create({
  slots: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space(2), rowGap: space(3) },
});
