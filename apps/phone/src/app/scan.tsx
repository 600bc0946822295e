/*
 * Serves `/scan` with the scanner for files, not the learning one.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('Scan', () => import('#/features/files/scan/Scan'));
