/*
 * Serves `/automations` itself, when no `id` follows in the path.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('AutomationsScreen', () => import('#/features/automations/AutomationsScreen'));
