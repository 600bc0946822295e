/*
 * Serves `/connections`, importing its screen only when `lateScreen` calls for it.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('Connections', () => import('#/features/connections/tab/Connections'));
