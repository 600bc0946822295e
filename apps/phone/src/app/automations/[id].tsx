/*
 * Serves one automation under `/automations`, with `id` from the path.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('AutomationScreen', () => import('#/features/automations/AutomationScreen'));
