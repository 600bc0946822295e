/*
 * Lays out the decision about an open payment: the route, the card where the route needs one, the
 * limits, the time left and the answers. One call of usePaymentChoice feeds all of them, so the
 * pickers, the notes and the pay button agree on what is chosen. The pickers don't change that
 * object; a new choice reaches the form through the hook. Paying and declining both run through
 * tryTo, which is given the payment and a name for the work.
 */
import { canApprove } from '@ruvo/client/payments/payment-choices';
import { routeExplanation } from '@ruvo/client/payments/payment-view';
import type { Payment } from '@ruvo/protocol/payments/payment';
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Pill } from '#/design/status/Pill';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { AnswerRow } from '#/features/approvals/AnswerRow';
import { asShown } from '#/features/approvals/as-shown';
import { LongText } from '#/features/approvals/LongText';
import { useTimeLeft } from '#/features/payments/expiry';
import { raiseNoteText } from '#/features/payments/limit-words';
import { sayOfPayment } from '#/features/payments/local-words';
import { declinePayment } from '#/features/payments/payment-actions';
import { tryTo, usePaymentWork } from '#/features/payments/payment-work';
import { usePaymentChoice } from '#/features/payments/usePaymentChoice';
import { tr } from '#/i18n/lookup';
import { shownMoney } from '#/i18n/money';
import { noBiometrics } from '#/platform/biometrics';
import { LimitNotes } from './LimitNotes';
import { MethodPicker } from './MethodPicker';
import { PayButton } from './PayButton';
import { RoutePicker } from './RoutePicker';

interface PaymentFormProps {
  p: Payment;
  /**
   * Without it the "Open chat" button is left out, and the other answers stay.
   */
  onOpenChat?: () => void;
}

/** Everything that there is to decide about a payment. */
export function PaymentForm({ p, onOpenChat }: PaymentFormProps) {
  // Called here once and handed down whole, since the limit notes and the pay button depend on the
  // same route and card as the pickers.
  const choice = usePaymentChoice(p);
  // An empty list of routes replaces the picker with a warning, and a null kind leaves out the
  // explanation of the route.
  const { routes, kind, cards, card, needsCard } = choice;
  // A fragment adds no view of its own, so the parts are laid out, and spaced, by whatever holds
  // the form.
  return (
    <>
      <Part title="How to pay">
        {routes.length > 0 ? (
          <RoutePicker p={p} routes={asShown(routes)} kind={kind} card={card} />
        ) : (
          <Text style={styles.warning}>
            There's no way to pay for this right now. Ask Ruvo for another option.
          </Text>
        )}
        {kind ? (
          <LongText lines={8} style={type.small}>
            {tr(routeExplanation(kind, asShown(p), sayOfPayment, shownMoney))}
          </LongText>
        ) : null}
      </Part>
      {needsCard ? (
        <Part title="Card">
          <MethodPicker p={p} cards={cards} card={card} />
        </Part>
      ) : null}
      <LimitNotes p={p} overLimit={choice.overLimit} />
      <View style={styles.badges}>
        {needsCard ? <Pill icon="shield-checkmark" label="Single use" /> : null}
        <TimeLeft p={p} />
      </View>
      {noBiometrics && kind && canApprove(choice) ? <Text style={styles.warning}>{noBiometrics}</Text> : null}
      <Answers p={p} choice={choice} onOpenChat={onOpenChat} />
    </>
  );
}

/**
 * The title is announced as a heading of level 4, which lets a screen reader step from one part of
 * the form to the next.
 */
const Part = ({ title, children }: PropsWithChildren<{ title: string }>) => (
  <View style={styles.part}>
    <Text role="heading" aria-level={4} style={type.tiny}>
      {title}
    </Text>
    {children}
  </View>
);

/** Alone, so that each second redraws no more. */
const TimeLeft = ({ p }: { p: Payment }) => (
  <Pill tone="warn" icon="time-outline" label={verbatim(useTimeLeft(p))} />
);

interface AnswersProps extends PaymentFormProps {
  /**
   * Taken from the hook's return type, so a change to what the hook gives is checked here without
   * a second declaration.
   */
  choice: ReturnType<typeof usePaymentChoice>;
}

/**
 * "Open chat" and "Decline" run through the press function that AnswerRow passes in; the pay
 * button gets none, as it has its own hold to go through.
 */
function Answers({ p, choice, onOpenChat }: AnswersProps) {
  const { doing } = usePaymentWork(p);
  const { kind, needsCard, card, overLimit, raise } = choice;
  // A card matters only where the route needs one: needsCard with a null card gives false, while a
  // route without cards is payable as soon as it is chosen. This only decides whether the note on
  // raising limits shows; the pay button checks for itself.
  const canPay = kind !== null && (!needsCard || card !== null);
  // The name "decline" has to match the one that the button looks for in doing, or the button
  // wouldn't show as busy.
  const decline = () => void tryTo('decline', p, () => declinePayment(p));
  return (
    <View>
      <AnswerRow style={styles.answers}>
        {(press) => (
          <>
            {onOpenChat ? (
              <Button
                kind="ghost"
                size="md"
                title="Open chat"
                onPress={() => press(onOpenChat)}
                style={styles.chat}
              />
            ) : null}
            <View style={styles.pair}>
              <Button
                kind="secondary"
                size="md"
                title="Decline"
                accessibilityLabel={speak('Decline', verbatim(p.merchant.name))}
                busy={doing.includes('decline')}
                onPress={() => press(decline)}
              />
              <PayButton p={p} choice={choice} />
            </View>
          </>
        )}
      </AnswerRow>
      {raise && overLimit && canPay ? (
        <Text style={styles.raise}>{verbatim(raiseNoteText(overLimit, raise))}</Text>
      ) : null}
    </View>
  );
}

/**
 * The pair of answers starts from a width of 240 and grows or shrinks from there. Inside it the
 * wrapping is reversed, so when both don't fit, the first child, "Decline", ends up on the lower
 * line and the pay button above it.
 */
const styles = themed(() =>
  StyleSheet.create({
    part: { gap: space(2) },
    warning: { ...type.small, color: colors.warnText },
    badges: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) },
    answers: { alignItems: 'center' },
    // Its title begins where the texts do.
    chat: { marginStart: -space(4) },
    pair: {
      flexDirection: 'row',
      // What doesn't fit beside "Decline" stands above it.
      flexWrap: 'wrap-reverse',
      alignItems: 'center',
      justifyContent: 'flex-end',
      gap: space(2),
      flexGrow: 1,
      flexShrink: 1,
      flexBasis: 240,
    },
    raise: { ...type.small, marginTop: space(2), alignSelf: 'flex-end' },
  }),
);
