/*
 * Serves `/inbox` and leaves loading the screen's module to `lateScreen`.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('Inbox', () => import('#/features/inbox/Inbox'));
