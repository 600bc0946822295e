/*
 * Serves a quiz under `/learn/quiz`, with `id` from the path.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('QuizScreen', () => import('#/features/learning/quiz/QuizScreen'));
