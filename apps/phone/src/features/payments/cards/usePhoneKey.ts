import { useCallback, useState } from 'react';
import { paymentErrorText } from '#/features/payments/payment-error-text';
import { paymentKey } from '#/features/payments/payment-key';
import { tr } from '#/i18n/lookup';

/** Whether this phone may approve payments, and how to allow that. */
export function usePhoneKey() {
  /** Null while nobody knows. */
  const [isReady, setReady] = useState<boolean | null>(null);
  const [isBusy, setBusy] = useState(false);
  const [failure, setFailure] = useState<string | null>(null);

  const check = useCallback(async () => setReady(await paymentKey.isReady()), []);
  const turnOn = async () => {
    setBusy(true);
    setFailure(null);
    try {
      await paymentKey.ensure(tr('Turn on payment approval on this phone'));
      setReady(true);
    } catch (error) {
      setFailure(paymentErrorText(error));
    }
    setBusy(false);
  };
  return { isReady, isBusy, failure, check, turnOn };
}
