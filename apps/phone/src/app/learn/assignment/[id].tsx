/*
 * Serves one assignment under `/learn/assignment`, with `id` from the path.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('AssignmentScreen', () => import('#/features/learning/classes/AssignmentScreen'));
