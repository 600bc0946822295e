/*
 * Serves `/work/teammates` itself, when no `id` follows in the path.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('Teammates', () => import('#/features/work/teammates/Teammates'));
