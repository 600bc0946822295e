/*
 * The page for approving payments on this phone and for the cards that can be used. When it opens,
 * and again on a refresh, it loads the cards, the config and the state of the phone's key side by
 * side. Changes to cards, whether made in the list or by adding one, run through one shared
 * useCardChanges, so the page has one busy id and one message at a time. A card can be added
 * through the processor's screens or from the test sheet, and both ways end in the same follow-up.
 */
import type { PaymentMethod } from '@ruvo/protocol/payments/payment';
import { methodLabel } from '@ruvo/protocol/payments/payment-words';
import { paymentsTestMode } from '@ruvo/protocol/payments/payments-config';
import { useCallback, useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { TitledPage } from '#/design/headers/TitledPage';
import { Pill } from '#/design/status/Pill';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { sayOfPayment } from '#/features/payments/local-words';
import { chooseCard } from '#/features/payments/payment-work';
import { useParams } from '#/features/shared/useParams';
import { sentenceGap } from '#/i18n/joined';
import { noBiometrics } from '#/platform/biometrics';
import { buildConfig } from '#/platform/build-config';
import { useStore } from '#/state/account/account-store';
import { refreshPaymentMethods, refreshPaymentsConfig } from '#/state/lifecycle/account-loads';
import { addCard, addTestCard } from './card-actions';
import { PhoneKeyCard } from './PhoneKeyCard';
import { SavedCards } from './SavedCards';
import { TestCardSheet } from './TestCardSheet';
import { useCardChanges } from './useCardChanges';
import { usePhoneKey } from './usePhoneKey';

/**
 * Takes the place of a card's id in busy while there is no card yet. It must differ from every
 * real id, or a row in the list would turn busy along with the button.
 */
const NEW = 'new';

/** What the assistant may pay with. */
export function PaymentMethodsScreen() {
  const config = useStore((state) => state.paymentsConfig);
  const isTest = paymentsTestMode(config);
  const phoneKey = usePhoneKey();
  const { check } = phoneKey;
  // Depends on check and not on the whole of phoneKey. Each new check makes a new load, and the
  // effect below then loads everything again, so check has to stay the same between renders.
  const load = useCallback(
    () => Promise.all([refreshPaymentMethods(), refreshPaymentsConfig(), check()]),
    [check],
  );
  // React takes what an effect returns for its cleanup, so void keeps the promise from being
  // returned.
  useEffect(() => void load(), [load]);

  const [choosesTestCard, setChoosesTestCard] = useState(false);
  const changes = useCardChanges();
  const { busy, message } = changes;
  // Present when the page was opened for a certain payment; a card added now is then chosen for
  // that payment as well.
  const { payment } = useParams<{ payment?: string }>();
  // Follow-up to both ways of adding. A null card means that the user backed out, so nothing is
  // chosen, turned on or said. The phone's key is turned on only if isReady is exactly false and
  // nothing stands in the way of biometrics. The text returned becomes the message on the page.
  const added = (card: PaymentMethod | null) => {
    if (!card) return null;
    if (payment) chooseCard(payment, card.id);
    // Who adds a card wants to pay with it.
    if (phoneKey.isReady === false && noBiometrics === null) phoneKey.turnOn();
    const text = card.isDefault ? '{card} added as your default.' : '{card} added.';
    return sayOfPayment(text, { card: methodLabel(card) });
  };
  // The sheet needs both the 'fake' processor and a build that has test cards. Everything else
  // goes to addCard, also while the config is missing: addCard then asks the server for it, and
  // throws if the processor isn't 'stripe', which run turns into a message.
  const add = () => {
    const hasTestCards = buildConfig.e2e || buildConfig.testCards;
    if (config?.processor === 'fake' && hasTestCards) setChoosesTestCard(true);
    else void changes.run(NEW, addCard, added);
  };
  return (
    <>
      <TitledPage
        title="Payment methods"
        lead="Cards Ruvo can pay with, only after you approve each payment."
        fallback="/"
        right={isTest ? <Pill tone="warn" label="Test mode" /> : null}
        onRefresh={load}
      >
        <SectionTitle>Approvals on this phone</SectionTitle>
        <PhoneKeyCard {...phoneKey} />
        <SectionTitle>Cards¦payment</SectionTitle>
        <SavedCards {...changes} />
        <Live>
          {message ? (
            <Text style={[styles.note, !message.isOk && { color: colors.dangerText }]}>{message.text}</Text>
          ) : null}
        </Live>
        <Button icon="add" title="Add card" busy={busy === NEW} onPress={add} style={styles.add} />
        <Text style={styles.note}>
          Cards here are only used when Ruvo buys things for you, such as shopping and bookings, and only
          after you approve each payment.
          {verbatim(sentenceGap())}
          {isTest ? 'Test mode: no real cards or money.' : 'Cards are saved by Stripe (PCI DSS Level 1).'}
        </Text>
      </TitledPage>
      <TestCardSheet
        open={choosesTestCard}
        onClose={() => setChoosesTestCard(false)}
        onChoose={(card) => {
          // Closed before the work starts, so that the busy button and the message can be seen on
          // the page.
          setChoosesTestCard(false);
          void changes.run(NEW, () => addTestCard(card), added);
        }}
      />
    </>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    add: { marginTop: space(4) },
    note: { ...type.small, marginTop: space(3), paddingHorizontal: space(4) },
  }),
);
