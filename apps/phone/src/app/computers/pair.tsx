/*
 * Serves `/computers/pair`, importing the pairing screen only on demand.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('PairMac', () => import('#/features/computers/pairing/PairMac'));
