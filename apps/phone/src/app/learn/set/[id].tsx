/*
 * Serves one set under `/learn/set`, with `id` from the path.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('SetScreen', () => import('#/features/learning/sets/SetScreen'));
