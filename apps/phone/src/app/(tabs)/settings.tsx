/*
 * Serves `/settings` itself; a single section has its own route.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('Settings', () => import('#/features/settings/Settings'));
