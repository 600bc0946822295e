/*
 * Serves `/work/spaces`, whose screen is kept in the folder of `Ask`.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('Spaces', () => import('#/features/work/ask/Spaces'));
