/*
 * Serves `/calendar`; the folder `(tabs)` adds nothing to the path.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('CalendarScreen', () => import('#/features/calendar/CalendarScreen'));
