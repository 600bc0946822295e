/*
 * Serves `/work`, the screen that the layout's anchor names.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('WorkHome', () => import('#/features/work/home/WorkHome'));
