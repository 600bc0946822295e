/*
 * Serves grading under `/learn/grade`, with `id` from the path.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('GradeScreen', () => import('#/features/learning/grading/GradeScreen'));
