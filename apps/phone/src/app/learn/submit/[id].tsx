/*
 * Serves `/learn/submit` with an `id`; its screen is kept with capture.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('SubmitScreen', () => import('#/features/learning/capture/SubmitScreen'));
