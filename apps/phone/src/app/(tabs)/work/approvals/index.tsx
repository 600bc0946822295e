/*
 * Serves `/work/approvals` itself, when no `id` follows in the path.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('Approvals', () => import('#/features/work/approvals/Approvals'));
