/*
 * Serves `/learn/join`, which takes no parameter from the path itself.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('JoinScreen', () => import('#/features/learning/classes/JoinScreen'));
