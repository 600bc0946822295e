/*
 * Serves one class under `/learn/class`, with `id` from the path.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('ClassScreen', () => import('#/features/learning/classes/ClassScreen'));
