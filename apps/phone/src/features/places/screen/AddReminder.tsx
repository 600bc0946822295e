/*
 * Shows the form for a new place reminder and saves it with the spot where the phone is. The draft
 * lives in the `new-reminder` store and not in the component, so `takeSpot` can read and change it
 * outside of rendering, and sign-out can clear it. A spot has to be taken before saving. Saving
 * adds the reminder, refreshes the places and empties the form.
 */
import { RADIUS_CHOICES } from '@ruvo/client/places/place-reminders';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { Segmented } from '#/design/fields/Segmented';
import { notice } from '#/design/overlays/dialog';
import { styles as kit } from '#/design/styles';
import { Card } from '#/design/surfaces/Card';
import { SwitchRow } from '#/design/surfaces/SwitchRow';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { currentPlace, requestLocation } from '#/features/places/ask-for-places';
import { addReminder, placesSignal } from '#/features/places/places-store';
import { refreshPlaces } from '#/features/places/refresh-places';
import { trf } from '#/i18n/lookup';
import { tellLocationIsOff } from './access-dialogs';
import { changeNewReminder, forgetNewReminder, getNewReminder, useNewReminder } from './new-reminder';

async function takeSpot() {
  // Taken before the first wait and tested after each one. Otherwise a position that arrives after
  // sign-out would land in the draft of whoever comes next.
  const signal = placesSignal();
  const isAllowed = await requestLocation();
  if (signal.aborted) return;
  if (!isAllowed) return tellLocationIsOff();
  // A failure and an empty answer end in the same dialog.
  const here = await currentPlace().catch(() => null);
  if (signal.aborted) return;
  if (!here) {
    return notice("Couldn't find you", 'Try again in a moment, with a clearer view of the sky or Wi-Fi on.');
  }
  const { lat, lng, name } = here;
  // Read from the store after the waits, because a name may have been typed meanwhile. That name
  // wins: with "Market" in the field only the spot changes, while a field of spaces counts as
  // empty.
  const isNamed = getNewReminder().placeName.trim() !== '';
  changeNewReminder({ spot: { lat, lng }, ...(name && !isNamed && { placeName: name }) });
}

/** Keeps a note for the place where its writer stands. */
export function AddReminder() {
  const { text, placeName, spot, radiusM, repeat } = useNewReminder();
  const [isLocating, setLocating] = useState(false);
  const locate = () => {
    setLocating(true);
    // Runs after a refusal or a sign-out as well, so the button doesn't stay busy.
    void takeSpot().finally(() => setLocating(false));
  };
  const save = () => {
    // The button already names what is lacking; this also tells the compiler that `spot` isn't
    // null when it is spread below.
    if (!spot) return;
    const name = placeName.trim() || textOf('this place');
    // Refreshes only once the reminder is stored, so the check finds it. The values come from this
    // render, so emptying the draft right after doesn't touch them.
    void addReminder({ text: text.trim(), placeName: name, ...spot, radiusM, repeat }).then(refreshPlaces);
    forgetNewReminder();
    // Has to follow the forgetting, which would drop it. The chosen radius thus carries over to
    // the next reminder.
    changeNewReminder({ radiusM });
  };
  return (
    <Card style={styles.card}>
      <View>
        <Field
          label="Remind me to"
          placeholder="Buy milk"
          autoCapitalize="sentences"
          autoCorrect
          value={text}
          onChangeText={(text) => changeNewReminder({ text })}
        />
        <Field
          label="At"
          placeholder="Costco¦place"
          autoCapitalize="words"
          value={placeName}
          onChangeText={(placeName) => changeNewReminder({ placeName })}
        />
        <Button
          kind="secondary"
          icon="navigate-outline"
          title={spot ? 'Location set: tap to refresh' : 'Use my current location'}
          busy={isLocating}
          onPress={locate}
        />
      </View>
      <View>
        <Text aria-hidden style={kit.label}>
          How close counts as there
        </Text>
        <Segmented
          label="How close counts as there"
          value={String(radiusM)}
          options={RADIUS_CHOICES.map((n) => ({ value: String(n), label: verbatim(trf('{n} m', { n })) }))}
          onChange={(radius) => changeNewReminder({ radiusM: Number(radius) })}
        />
      </View>
      <SwitchRow
        title="Remind every visit"
        subtitle="Otherwise once, then it is done"
        value={repeat}
        onValueChange={(repeat) => changeNewReminder({ repeat })}
      />
      <Button
        title="Save reminder"
        lack={(!spot && 'Choose a place first.') || (!text.trim() && 'Write something first.') || null}
        onPress={save}
      />
    </Card>
  );
}

const styles = StyleSheet.create({ card: { gap: space(4) } });
