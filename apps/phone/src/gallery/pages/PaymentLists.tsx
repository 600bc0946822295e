/*
 * Lays out the parts of the payment screens with sample data: a waiting payment, the history,
 * saved cards, the phone's approval key and the preferred order of routes. The cards and the key
 * get callbacks that do nothing. Only the route order is live, since its state is kept here and
 * goes back in as a prop after each change.
 */
import { DEFAULT_ROUTE_ORDER, type RouteOrder } from '@ruvo/protocol/payments/payment-routes';
import { useState } from 'react';
import { REAUTH_TEXT } from '#/features/approvals/payment-key-error';
import { PhoneKeyCard } from '#/features/payments/cards/PhoneKeyCard';
import { SavedCard } from '#/features/payments/cards/SavedCard';
import { HistoryItem } from '#/features/payments/history/HistoryItem';
import { WaitingItem } from '#/features/payments/history/WaitingItem';
import { RoutePreference } from '#/features/payments/RoutePreference';
import { Specimen } from '#/gallery/Specimen';
import { CARDS, paidPayment, samplePayment } from '#/gallery/sample-payments';

const nothing = () => {};
/**
 * Shared by both key cards, which add isReady themselves. The second one also replaces the null
 * failure, because its own props come after the spread.
 */
const KEY = { isBusy: false, failure: null, check: async () => {}, turnOn: () => {} };

/** The pieces of the payments' own screens. */
export function PaymentLists() {
  // Copied, so that the state starts with an array of its own and the shared default order stays
  // as it is.
  const [order, setOrder] = useState<RouteOrder>([...DEFAULT_ROUTE_ORDER]);
  return (
    <>
      <Specimen title="Waiting" bare>
        <WaitingItem p={samplePayment('waiting')} />
      </Specimen>
      <Specimen title="History">
        <HistoryItem index={0} p={paidPayment('paid')} />
        <HistoryItem index={1} p={paidPayment('by merchant', { refundable: false, receiptUrl: null })} />
        <HistoryItem index={2} p={samplePayment('approved', { status: 'authorized' })} />
        <HistoryItem
          index={3}
          p={paidPayment('refunded', { status: 'refunded', amountRefundedMinor: 7650, receiptUrl: null })}
        />
      </Specimen>
      <Specimen title="Saved cards">
        {CARDS.map((card) => (
          <SavedCard key={card.id} card={card} isBusy={false} onMakeDefault={nothing} onRemove={nothing} />
        ))}
      </Specimen>
      <Specimen title="Approvals on this phone" bare>
        <PhoneKeyCard {...KEY} isReady />
        <PhoneKeyCard {...KEY} isReady={false} failure={REAUTH_TEXT} />
      </Specimen>
      <RoutePreference order={order} onChange={setOrder} />
    </>
  );
}
