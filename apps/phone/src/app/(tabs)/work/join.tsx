/*
 * Serves `/work/join`, whose screen is kept with the work home.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('Join', () => import('#/features/work/home/Join'));
