/*
 * Serves `/sessions` with the list that lives under `features/chats`.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('Sessions', () => import('#/features/chats/Sessions'));
