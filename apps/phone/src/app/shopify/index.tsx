/*
 * Serves `/shopify` itself, when neither a name nor an `id` follows.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('StoreOps', () => import('#/features/stores/home/StoreOps'));
