/*
 * Serves one chat under `/session`, with `id` from the path.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('ChatScreen', () => import('#/features/chat/ChatScreen'));
