/*
 * Serves `/learn/scan` with the laptop code screen, unlike the plain `/scan`.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('LaptopCodeScreen', () => import('#/features/learning/capture/LaptopCodeScreen'));
