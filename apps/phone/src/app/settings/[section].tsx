/*
 * Serves one settings section, named by the path's last part.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('SettingsSection', () => import('#/features/settings/SettingsSection'));
