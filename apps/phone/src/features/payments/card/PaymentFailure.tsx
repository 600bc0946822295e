import type { Payment } from '@ruvo/protocol/payments/payment';
import { StyleSheet, View } from 'react-native';
import { ErrorText } from '#/design/text/ErrorText';
import { colors } from '#/design/theme';
import { REAUTH_TEXT } from '#/features/approvals/payment-key-error';
import { usePaymentFailure, useUnsure } from '#/features/payments/payment-work';
import { SignOutButton } from '#/features/payments/SignOutButton';

/** Why the last thing that was tried came to nothing, or that nobody knows yet, and the way on where there is one. */
export function PaymentFailure({ p }: { p: Payment }) {
  const failure = usePaymentFailure(p);
  const isUnsure = useUnsure(p);
  return (
    <View style={!failure && !isUnsure && styles.none}>
      <ErrorText style={isUnsure && !failure && { color: colors.warnText }}>
        {failure ?? (isUnsure ? 'No answer yet. This may have gone through.' : null)}
      </ErrorText>
      {failure === REAUTH_TEXT ? (
        <SignOutButton kind="secondary" title="Sign out to set up payments" style={styles.signOut} />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  // Takes no place, nor a gap.
  none: { position: 'absolute' },
  signOut: { alignSelf: 'flex-start', marginTop: 12 },
});
