/*
 * Serves `/activity`, outside the tabs, though its screen belongs to settings.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('ActivityScreen', () => import('#/features/settings/activity/ActivityScreen'));
