/*
 * Serves the short path `/c` with a token as its second part.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('CaptureLink', () => import('#/features/learning/capture/CaptureLink'));
