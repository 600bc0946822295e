import type { JsonRecord } from '@ruvo/protocol/values/json-record';
import { isText } from '@ruvo/protocol/values/json-record';
import { use } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { toast } from '#/design/overlays/toast';
import { textOf, verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { CardPlace, deeds } from '#/features/thread/results/kept-deeds';
import { ResultCard } from '#/features/thread/results/ResultCard';
import { createEvent } from '#/features/time/event-edits';
import { accountSignal } from '#/state/account/account-signal';
import { workFor } from './card-work';
import { isSpan, recordsIn, type Span, spanText } from './time-result';

interface FindTimeCardProps {
  result: JsonRecord;
  /** What the time is wanted for. */
  title: unknown;
}

/** Free times, of which one can be booked. */
export function FindTimeCard({ result, title }: FindTimeCardProps) {
  const place = use(CardPlace);
  const chosen = deeds.use(place);
  const slots = recordsIn(result.slots).filter(isSpan);

  async function book({ start, end }: Span) {
    const account = accountSignal();
    void deeds.change(place, () => start);
    const event = await createEvent(
      { title: isText(title) ? title : textOf('Focus time'), start, end },
      true,
    );
    if (account.aborted) return;
    if (event) toast('Added to your calendar');
    else void deeds.change(place, () => null);
  }

  return (
    <ResultCard icon="calendar-outline" title={slots.length > 0 ? 'Free times' : 'No free time found'}>
      {slots.length > 0 ? (
        <View style={styles.slots}>
          {slots.map((slot) => {
            const isChosen = slot.start === chosen;
            return (
              <Button
                key={slot.start}
                kind="secondary"
                size="sm"
                icon={isChosen ? 'checkmark' : undefined}
                title={verbatim(spanText(slot))}
                disabled={isText(chosen) && !isChosen}
                onPress={isText(chosen) ? undefined : () => void workFor(place, () => book(slot))}
              />
            );
          })}
        </View>
      ) : null}
    </ResultCard>
  );
}

const styles = StyleSheet.create({
  slots: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space(2), rowGap: space(3) },
});
