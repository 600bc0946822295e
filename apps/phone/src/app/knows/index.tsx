/*
 * Serves `/knows` itself; memory and skills have deeper routes below it.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('KnowsScreen', () => import('#/features/memory/KnowsScreen'));
