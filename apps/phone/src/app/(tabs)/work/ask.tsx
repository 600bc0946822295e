/*
 * Serves `/work/ask`, with its screen behind an import of its own.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('Ask', () => import('#/features/work/ask/Ask'));
