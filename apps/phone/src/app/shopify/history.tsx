/*
 * Serves `/shopify/history`, the stores' history and not that of payments.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('HistoryScreen', () => import('#/features/stores/history/HistoryScreen'));
