import type { PlaceReminder } from '@ruvo/client/places/place-reminders';
import { StyleSheet, View } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { Row } from '#/design/surfaces/Row';
import { speak } from '#/design/text/speak';
import { verbatim } from '#/design/text/verbatim';
import { colors, space } from '#/design/theme';
import { removeReminder, reopenReminder } from '#/features/places/places-store';
import { refreshPlaces } from '#/features/places/refresh-places';
import { inOnePiece } from '#/i18n/in-one-piece';
import { tr, trf } from '#/i18n/lookup';

function stateOf({ doneAt, repeat }: PlaceReminder): string {
  if (doneAt) return tr('done');
  return repeat ? tr('every visit') : tr('once');
}

/** A reminder in a list. A function, so that the card sees the row. */
export function reminderRow(reminder: PlaceReminder) {
  const { id, text, placeName, radiusM, doneAt } = reminder;
  return (
    <Row
      key={id}
      icon={doneAt ? 'checkmark' : 'location-outline'}
      title={verbatim(text)}
      subtitle={verbatim(
        trf('{place} · within {n} m · {state}', {
          place: inOnePiece(placeName),
          n: radiusM,
          state: stateOf(reminder),
        }),
      )}
      right={
        <View style={styles.buttons}>
          {doneAt ? (
            <IconButton
              icon="refresh"
              size={32}
              label={speak('Remind again', verbatim(text))}
              onPress={() => void reopenReminder(id).then(refreshPlaces)}
            />
          ) : null}
          <IconButton
            icon="trash-outline"
            size={32}
            color={colors.dangerText}
            label={speak('Delete reminder', verbatim(text))}
            onPress={() => void removeReminder(id)}
          />
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({ buttons: { flexDirection: 'row', gap: space(3) } });
