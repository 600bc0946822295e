/*
 * Serves `/learn/capture` with a token; `/c` leads to another screen.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('CaptureScreen', () => import('#/features/learning/capture/CaptureScreen'));
