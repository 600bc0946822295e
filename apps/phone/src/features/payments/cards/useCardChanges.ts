import { useState } from 'react';
import { paymentErrorText } from '#/features/payments/payment-error-text';
import { untilKnown } from '#/state/connection/sure';

export interface CardChanges {
  /** The id of the card that is being changed. */
  busy: string | null;
  message: { isOk: boolean; text: string } | null;
  /** Does something to a card. `tell` puts into words how it went, where that can't be seen. */
  run<T>(id: string, act: () => Promise<T>, tell?: (outcome: T) => string | null): Promise<void>;
}

export function useCardChanges(): CardChanges {
  const [busy, setBusy] = useState<string | null>(null);
  const [message, setMessage] = useState<CardChanges['message']>(null);
  return {
    busy,
    message,
    async run(id, act, tell) {
      setBusy(id);
      setMessage(null);
      try {
        const outcome = await untilKnown(act(), (text) => setMessage({ isOk: false, text }));
        const text = tell?.(outcome);
        if (text) setMessage({ isOk: true, text });
      } catch (error) {
        setMessage({ isOk: false, text: paymentErrorText(error) });
      }
      setBusy(null);
    },
  };
}
