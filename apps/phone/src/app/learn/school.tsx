/*
 * Serves `/learn/school`, whose screen is kept with those of classes.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('SchoolScreen', () => import('#/features/learning/classes/SchoolScreen'));
