/*
 * Serves `/payments/methods` with the screen kept in the cards folder.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen(
  'PaymentMethodsScreen',
  () => import('#/features/payments/cards/PaymentMethodsScreen'),
);
