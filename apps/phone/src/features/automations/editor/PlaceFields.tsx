/*
 * Lets the user choose a place and whether arriving or leaving sets the automation off. The place
 * comes from the phone's current position through pickHere(), and its name and radius can be
 * edited once it is there. All changes go to onChange as partial forms, and only the busy state of
 * the button is kept here.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { Chips } from '#/design/buttons/Chips';
import { Field } from '#/design/fields/Field';
import { toast } from '#/design/overlays/toast';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { currentPlace, requestLocation } from '#/features/places/ask-for-places';
import { trf } from '#/i18n/lookup';
import type { TriggerFormProps } from './trigger-form';

const WAYS = [
  { value: 'arrive', label: 'When I arrive' },
  { value: 'leave', label: 'When I leave' },
] as const;

/**
 * For a place that has no radius yet. It is one of the values of the radius chips, so one of them
 * is marked from the start.
 */
const RADIUS_M = 150;

/** The place at which an automation runs. */
export function PlaceFields({ form: { place, on }, onChange }: TriggerFormProps) {
  const [isLocating, setLocating] = useState(false);
  // Asks for permission first and for the position after it. The form changes only when both have
  // worked.
  async function pickHere() {
    setLocating(true);
    try {
      // The return still passes through finally, so the button doesn't stay busy after a refusal.
      if (!(await requestLocation())) return toast('Location is off for Ruvo AI', 'alert-circle');
      const here = await currentPlace();
      // Caught just below, so that having no position ends in the same toast as a failed lookup.
      if (!here) throw new Error('There is no such place.');
      const { lat, lng, name } = here;
      // An update moves the coordinates and keeps the rest: 'Home' with 300 m stays 'Home' with
      // 300 m. A name that was emptied counts as missing because of ||, and gives way to the found
      // name or 'Here'.
      onChange({
        place: {
          name: place?.name || name || textOf('Here'),
          lat,
          lng,
          radiusM: place?.radiusM ?? RADIUS_M,
        },
      });
    } catch {
      toast('Could not get your location', 'alert-circle');
    } finally {
      // Runs after success, refusal and failure alike.
      setLocating(false);
    }
  }

  return (
    <>
      <Chips label="When" value={on} options={WAYS} onChange={(on) => onChange({ on })} />
      {place ? (
        <Field
          placeholder="Place name"
          autoCapitalize="words"
          maxLength={200}
          value={place.name}
          onChangeText={(name) => onChange({ place: { ...place, name } })}
        />
      ) : null}
      <Button
        kind="secondary"
        icon="locate-outline"
        title={place ? 'Update to where I am' : 'Use my current location'}
        busy={isLocating}
        onPress={() => void pickHere()}
      />
      {place ? (
        <Chips
          label="Radius"
          value={place.radiusM}
          options={[100, 150, 300, 500].map((value) => ({
            value,
            label: verbatim(trf('{n} m', { n: value })),
          }))}
          onChange={(radiusM) => onChange({ place: { ...place, radiusM } })}
        />
      ) : null}
      <Text style={type.small}>Checked when Ruvo AI is open on this phone (no background location yet).</Text>
    </>
  );
}
