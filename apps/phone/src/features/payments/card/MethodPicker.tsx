/*
 * Offers the saved cards as a row of chips, with a last chip that leads to adding another. A tap
 * hands the card's id to chooseCard under the payment's id; the picker keeps no choice itself and
 * shows what comes back through its props. Until the cards are loaded, a spinner or a retry button
 * takes the row's place.
 */
import type { Payment, PaymentMethod } from '@ruvo/protocol/payments/payment';
import { methodLabel } from '@ruvo/protocol/payments/payment-words';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { FilterChip, FilterRow } from '#/design/buttons/FilterChip';
import { Spinner } from '#/design/status/Spinner';
import { ErrorText } from '#/design/text/ErrorText';
import { verbatim } from '#/design/text/verbatim';
import { colors, space } from '#/design/theme';
import { chooseCard } from '#/features/payments/payment-work';
import { joined } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import { useStore } from '#/state/account/account-store';
import { refreshPaymentMethods } from '#/state/lifecycle/account-loads';

interface MethodPickerProps {
  p: Payment;
  /** Null while they aren't loaded. */
  cards: PaymentMethod[] | null;
  /**
   * Has to be one of the objects in the cards list, because a chip is marked by identity: an equal
   * copy would leave all of them unmarked.
   */
  card: PaymentMethod | null;
}

/** The payment then suggests to pay with it. */
export const addCardFor = ({ id }: Payment) =>
  router.navigate({ pathname: '/payments/methods', params: { payment: id } });

export function MethodPicker({ p, cards, card }: MethodPickerProps) {
  // Only null counts as not loaded. An empty list goes on to the row, which then holds just the
  // "Add card" chip.
  if (!cards) return <Loading />;
  return (
    // Its chips run to the edges of the card.
    <FilterRow style={{ marginHorizontal: -space(4) }}>
      {cards.map((saved) => (
        <FilterChip
          key={saved.id}
          label={verbatim(joined(methodLabel(saved), saved.isDefault && tr('Default¦card')))}
          selected={saved === card}
          onPress={() => chooseCard(p.id, saved.id)}
        />
      ))}
      <FilterChip icon="add" label="Add card" onPress={() => addCardFor(p)} />
    </FilterRow>
  );
}

function Loading() {
  // The stored failure decides between the two: with one, the button to try again replaces the
  // spinner and the reason stands below it.
  const failure = useStore(({ failures }) => failures.paymentMethods);
  return (
    <View style={styles.loading}>
      {failure ? (
        <Button kind="secondary" size="sm" title="Try again" onPress={() => void refreshPaymentMethods()} />
      ) : (
        <Spinner size={16} color={colors.textDim} label="Loading" />
      )}
      <ErrorText>{failure}</ErrorText>
    </View>
  );
}

const styles = StyleSheet.create({ loading: { alignItems: 'flex-start' } });
