import { paymentsForSession } from '@ruvo/client/payments/payment-lists';
import { type AskedPayments, placePayments } from '@ruvo/client/payments/place-payments';
import type { Turn } from '@ruvo/client/transcript/turns';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { useCallback, useEffect, useState } from 'react';
import { View } from 'react-native';
import { shallow } from 'zustand/vanilla/shallow';
import { CARD_WIDTH } from '#/design/layout-widths';
import { space } from '#/design/theme';
import type { OpenChat } from '#/features/chat/chat-slots';
import { PaymentCard } from '#/features/payments/card/PaymentCard';
import { clock } from '#/platform/clock';
import { type StoreState, useStore } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { refreshPayments } from '#/state/lifecycle/account-loads';
import { useSelected } from '#/state/useSelected';
import { announceQuestion } from './announce-question';

/** The news of a payment usually comes by itself, and soon. */
const NEWS_MS = 1200;

/** Where the chat's payments stand: after the steps that asked for them, or after the last turn. */
export function useChatPayments({ view }: OpenChat, turns: Turn[]) {
  const sessionId = useSelected(view, (state) => state.sessionId);
  const ofChat = useCallback(
    ({ payments }: StoreState) => paymentsForSession(payments, sessionId),
    [sessionId],
  );
  const payments = useStore(ofChat);
  useEffect(() => payments.forEach(announceQuestion), [payments]);
  const lead = ostrel.serverTime.now() - clock.now();
  const { byTurn, trailing, isMissing } = placePayments(turns, payments, lead);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another turn may have asked for another one.
  useEffect(
    () => (isMissing ? clock.after(NEWS_MS, () => void refreshPayments()) : undefined),
    [isMissing, turns.length],
  );

  const [keep] = useState(keepingPlaces);
  return {
    byTurn: keep(byTurn),
    others: trailing.length > 0 ? <Others payments={trailing} /> : undefined,
  };
}

const Others = ({ payments }: { payments: readonly Payment[] }) => (
  <View style={[CARD_WIDTH, { gap: space(3) }]}>
    {payments.map((payment) => (
      <PaymentCard key={payment.id} p={payment} />
    ))}
  </View>
);

type Places = ReadonlyMap<string, AskedPayments>;

/** While an answer grows, the places of payments don't change: then all stay the same objects. */
function keepingPlaces() {
  let last: Places = new Map();
  return (places: Places): Places => {
    const kept = Array.from(places, ([turn, asked]) => {
      const before = last.get(turn);
      return [turn, before && shallow(before, asked) ? before : asked] as const;
    });
    const next = new Map(kept);
    if (!shallow(last, next)) last = next;
    return last;
  };
}
