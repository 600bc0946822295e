/*
 * Draws one saved card with its icon, name and expiry, the means to make it the default, and a
 * button to remove it. The row changes nothing itself: presses go to the parent, which reports
 * back through isBusy. While that is set the remove button is disabled and the one for the default
 * shows as busy.
 */
import type { PaymentMethod } from '@ruvo/protocol/payments/payment';
import { methodLabel } from '@ruvo/protocol/payments/payment-words';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { IconButton } from '#/design/buttons/IconButton';
import { IconTile } from '#/design/icons/IconTile';
import { Pill } from '#/design/status/Pill';
import { RowTexts } from '#/design/surfaces/RowTexts';
import { speak } from '#/design/text/speak';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, space } from '#/design/theme';
import { sayOfPayment } from '#/features/payments/local-words';
import { inOnePiece } from '#/i18n/in-one-piece';

interface SavedCardProps {
  card: PaymentMethod;
  /** Something is being done to this card. */
  isBusy: boolean;
  /**
   * Can't come from the default card, whose row has a pill in place of the button.
   */
  onMakeDefault: () => void;
  /**
   * Called on the press itself; asking whether the user is sure is left to the parent.
   */
  onRemove: () => void;
}

/**
 * A card with no wallet, or with one that isn't listed, falls back to the plain card icon. The
 * cast at the lookup only satisfies the type of the keys; 'apple_pay' is found just the same.
 */
const WALLET_ICONS = new Map([
  ['google_pay', 'logo-google'],
  ['apple_pay', 'logo-apple'],
] as const);

export function SavedCard({ card, isBusy, onMakeDefault, onRemove }: SavedCardProps) {
  // The name also goes into what screen readers say for both buttons, which would otherwise sound
  // alike on every row.
  const name = methodLabel(card);
  // Month 3 is padded to "03" and year 2029 cut to "29". If either is missing or zero the result
  // is null, and the row has no subtitle.
  const expiry = expiryOf(card);
  return (
    <View style={styles.row}>
      <IconTile icon={WALLET_ICONS.get(card.wallet as 'google_pay') ?? 'card-outline'} />
      <View style={styles.beside}>
        <RowTexts
          title={verbatim(inOnePiece(name))}
          subtitle={expiry ? verbatim(sayOfPayment('Expires {date}', { date: expiry })) : undefined}
          width={150}
        />
        {card.isDefault ? (
          <Pill label="Default¦card" />
        ) : (
          <Button
            kind="secondary"
            size="sm"
            title="Make default"
            accessibilityLabel={speak('Make default', verbatim(name))}
            busy={isBusy}
            onPress={onMakeDefault}
          />
        )}
      </View>
      <IconButton
        icon="trash-outline"
        label="Remove"
        hint={verbatim(sayOfPayment('Remove {card}', { card: name }))}
        color={colors.dangerText}
        disabled={isBusy}
        onPress={onRemove}
      />
    </View>
  );
}

/** Such as "03/29". */
const expiryOf = ({ expMonth, expYear }: PaymentMethod) =>
  expMonth && expYear ? `${String(expMonth).padStart(2, '0')}/${String(expYear).slice(-2)}` : null;

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space(3),
    minHeight: height.row,
    paddingVertical: space(2.5),
  },
  beside: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: space(3),
    rowGap: space(2),
  },
});
