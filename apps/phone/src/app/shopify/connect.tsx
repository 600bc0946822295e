/*
 * Serves `/shopify/connect`, a fixed name that wins over `[id]`.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('ConnectScreen', () => import('#/features/stores/connect/ConnectScreen'));
