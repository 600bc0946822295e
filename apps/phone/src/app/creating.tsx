/*
 * Serves `/creating`, whose screen is kept with those for signing in.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('Creating', () => import('#/features/sign-in/Creating'));
