/*
 * Serves `/calendar-settings`, a route of its own outside the tabs.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen(
  'CalendarSettingsScreen',
  () => import('#/features/calendar/settings/CalendarSettingsScreen'),
);
