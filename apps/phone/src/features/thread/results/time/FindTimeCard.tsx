import type { JsonRecord } from '@ruvo/protocol/values/json-record';
import { isText } from '@ruvo/protocol/values/json-record';
import { use } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { toast } from '#/design/overlays/toast';
import { speak } from '#/design/text/speak';
import { textOf, verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { CardPlace } from '#/features/thread/results/card-place';
import { ResultCard } from '#/features/thread/results/ResultCard';
import { accept, useAccepted } from './accepted';
import { isSpan, recordsIn, type Span, spanText } from './time-result';

interface FindTimeCardProps {
  result: JsonRecord;
  /** What the time is wanted for. */
  title: unknown;
}

/** Free times, of which one can be booked. */
export function FindTimeCard({ result, title }: FindTimeCardProps) {
  const place = use(CardPlace);
  const { added, sending } = useAccepted(place);
  const [chosen] = [...added, ...sending];
  const slots = recordsIn(result.slots).filter(isSpan);

  function iconOf({ start }: Span) {
    if (added.includes(start)) return 'checkmark';
    return sending.includes(start) ? 'time-outline' : undefined;
  }

  async function book({ start, end }: Span) {
    const event = { title: isText(title) ? title : textOf('Focus time'), start, end };
    if (await accept(place, new Map([[start, event]]))) toast('Added to your calendar');
  }

  return (
    <ResultCard icon="calendar-outline" title={slots.length > 0 ? 'Free times' : 'No free time found'}>
      {slots.length > 0 ? (
        <View style={styles.slots}>
          {slots.map((slot) => (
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
    </ResultCard>
  );
}

const styles = StyleSheet.create({
  slots: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space(2), rowGap: space(3) },
});
