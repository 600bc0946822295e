/*
 * Serves one approval under `/work/approvals`, with `id` from the path.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('ApprovalScreen', () => import('#/features/work/approvals/ApprovalScreen'));
