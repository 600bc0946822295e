import { pendingElsewhere } from '@ruvo/client/payments/payment-lists';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { useState } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { useLastExpiry } from '#/features/payments/expiry';
import { usePaying, wasApproved } from '#/features/payments/payment-work';
import { useStore } from '#/state/account/account-store';

/** The payments that wait. One that was approved here stays in its place, with what came of it, until its user leaves. */
export function useInboxPayments(): Payment[] {
  const all = useStore(({ payments }) => payments);
  const waiting = new Set(pendingElsewhere(all, null, useLastExpiry(all)));
  const paying = usePaying();
  const isSeen = useScreenFocused();
  const [paid, setPaid] = useState<readonly string[]>([]);
  const paidNow = isSeen ? [...new Set([...paid, ...paying])] : [];
  if (paidNow.length !== paid.length) setPaid(paidNow);
  return all.filter((payment) => waiting.has(payment) || (paid.includes(payment.id) && wasApproved(payment)));
}
