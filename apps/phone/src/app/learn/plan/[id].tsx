/*
 * Serves a plan under `/learn/plan`, with `id` from the path.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('PlanScreen', () => import('#/features/learning/sets/PlanScreen'));
