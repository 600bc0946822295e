import { useCallback, useState } from 'react';
import { paymentKey } from '#/features/approvals/payment-key';
import { paymentErrorText } from '#/features/payments/payment-error-text';
import { tr } from '#/i18n/lookup';
import { useDoing } from '#/state/useDoing';

/** Whether this phone may approve payments, and how to allow that. */
export function usePhoneKey() {
  /** Null while nobody knows. */
  const [isReady, setReady] = useState<boolean | null>(null);
  const { doing, error: failure, run } = useDoing<'turn on'>();

  const check = useCallback(async () => setReady(await paymentKey.isReady()), []);
  const ensure = async () => {
    await paymentKey.ensure(tr('Turn on payment approval on this phone'));
    setReady(true);
  };
  const turnOn = (): void => void run('turn on', ensure, (error) => paymentErrorText(error));
  return { isReady, isBusy: doing !== null, failure, check, turnOn };
}
