/*
 * Draws a box with one line for each slice of a flight offer, followed by one line that names the
 * passengers. Both come from the Duffel details of the payment, and a payment that has neither
 * draws nothing.
 */
import { duffelDetails, type Payment } from '@ruvo/protocol/payments/payment';
import { duffelSliceText } from '@ruvo/protocol/payments/payment-words';
import { StyleSheet, View } from 'react-native';
import { Glyph } from '#/design/icons/Glyph';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { BesideLine } from '#/features/approvals/BesideLine';
import { sayOfPayment } from '#/features/payments/local-words';
import { comma } from '#/i18n/joined';

/** Where a flight goes, and who is on it. */
export function FlightDetails({ p }: { p: Payment }) {
  // Missing details, a missing offer and missing passengers all end as empty lists, so the code
  // below needs no further checks.
  const { offer, passengers = [] } = duffelDetails(p) ?? {};
  const slices = offer?.slices ?? [];
  // Either list is enough for the box: no slices and two passengers add up to 2, which draws the
  // names alone.
  if (slices.length + passengers.length === 0) return null;
  return (
    <View style={styles.box}>
      {slices.map((slice) => {
        // The sentence is also the row's key, so a slice whose wording changes is mounted anew.
        const text = duffelSliceText(slice, sayOfPayment);
        return (
          <View key={text} style={styles.slice}>
            <BesideLine>
              <Glyph name="plane" size={14} color={colors.textDim} />
            </BesideLine>
            <Text style={[styles.text, styles.fill]}>{verbatim(text)}</Text>
          </View>
        );
      })}
      {passengers.length > 0 ? (
        <Text style={styles.text}>
          <Text style={styles.label}>{passengers.length === 1 ? 'Passenger' : 'Passengers'}</Text>
          {verbatim(
            `: ${passengers.map(({ givenName, familyName }) => `${givenName} ${familyName}`).join(comma())}`,
          )}
        </Text>
      ) : null}
    </View>
  );
}

/**
 * Built inside a function, so the colours are read when themed calls it and not once while the
 * module loads.
 */
const styles = themed(() =>
  StyleSheet.create({
    box: {
      gap: space(1.5),
      padding: space(3),
      borderRadius: radius.field,
      backgroundColor: colors.hover,
    },
    slice: { flexDirection: 'row', gap: space(2) },
    fill: { flex: 1 },
    text: { ...type.small, color: colors.text },
    label: { fontWeight: weight.semibold },
  }),
);
