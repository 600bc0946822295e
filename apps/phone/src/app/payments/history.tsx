/*
 * Serves `/payments/history`, importing its screen only when `lateScreen` asks.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen(
  'PaymentHistoryScreen',
  () => import('#/features/payments/history/PaymentHistoryScreen'),
);
