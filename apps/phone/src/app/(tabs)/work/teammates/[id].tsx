/*
 * Serves one teammate under `/work/teammates`, with `id` from the path.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('Teammate', () => import('#/features/work/teammates/Teammate'));
