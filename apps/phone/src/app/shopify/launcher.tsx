/*
 * Serves `/shopify/launcher`, a fixed name that wins over `[id]`.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('LauncherScreen', () => import('#/features/stores/launcher/LauncherScreen'));
