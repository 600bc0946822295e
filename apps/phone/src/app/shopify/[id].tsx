/*
 * Serves one store; named routes beside it, such as `agents`, go first.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('StoreDetail', () => import('#/features/stores/detail/StoreDetail'));
