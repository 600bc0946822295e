/*
 * Lists the cards held in the account store, or shows what fits when there are none to list. No
 * copy is kept here: the actions update the store, and the list is drawn again from it. The parent
 * hands in busy and run, so the rows share their busy id and message with the button that adds a
 * card.
 */
import type { PaymentMethod } from '@ruvo/protocol/payments/payment';
import { methodLabel } from '@ruvo/protocol/payments/payment-words';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { RESIZING } from '#/design/motion/resizing';
import { Stagger } from '#/design/motion/Stagger';
import { confirm } from '#/design/overlays/dialog';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Card, Separator } from '#/design/surfaces/Card';
import { Empty } from '#/design/surfaces/Empty';
import { NotLoaded } from '#/design/surfaces/NotLoaded';
import { verbatim } from '#/design/text/verbatim';
import { sayOfPayment } from '#/features/payments/local-words';
import { useStore } from '#/state/account/account-store';
import { refreshPaymentMethods } from '#/state/lifecycle/account-loads';
import { makeDefault, removeCard } from './card-actions';
import { SavedCard } from './SavedCard';
import type { CardChanges } from './useCardChanges';

export function SavedCards({ busy, run }: CardChanges) {
  const cards = useStore((state) => state.paymentMethods);
  // No list and an empty list are different things. An empty array passes this test and leads to
  // the invitation to add a card.
  if (!cards) return <Missing />;
  if (cards.length === 0) {
    return (
      <Empty
        icon="card-outline"
        title="No cards yet"
        body="Add a card so Ruvo can pay for things you approve. Card details go straight to our payment processor (Stripe); Ruvo never sees them."
      />
    );
  }
  // The question comes before run, which sets busy and clears the last message; whoever backs out
  // leaves the page as it was.
  const remove = async (card: PaymentMethod) => {
    const isSure = await confirm({
      title: verbatim(sayOfPayment('Remove {card}?', { card: methodLabel(card) })),
      message: "Ruvo won't be able to pay with this card any more.",
      action: 'Remove',
      destructive: true,
    });
    // The row stays, busy, until the removal has gone through, since removeCard takes the card out
    // of the store only then. No words are passed for success because the row's absence shows it;
    // a failure still becomes a message.
    if (isSure) await run(card.id, () => removeCard(card));
  };
  return (
    <Card style={styles.cards}>
      {cards.map((card, index) => (
        <Animated.View key={card.id} layout={RESIZING}>
          {index > 0 ? <Separator indented /> : null}
          <Stagger i={index}>
            <SavedCard
              card={card}
              isBusy={busy === card.id}
              onMakeDefault={() => void run(card.id, () => makeDefault(card))}
              onRemove={() => void remove(card)}
            />
          </Stagger>
        </Animated.View>
      ))}
    </Card>
  );
}

/**
 * Drawn only while the store has no list, so a failure recorded beside cards that are already
 * there doesn't replace them.
 */
function Missing() {
  const failure = useStore(({ failures }) => failures.paymentMethods);
  // Neither cards nor a failure means that the answer is still to come.
  if (!failure) return <SkeletonRows n={2} />;
  return (
    <NotLoaded
      title="Your cards couldn't be loaded"
      body={failure}
      onRetry={() => void refreshPaymentMethods()}
    />
  );
}

const styles = StyleSheet.create({ cards: { paddingVertical: 0 } });
