/*
 * Serves `/computers` itself; pairing has its own route beside it.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('Computers', () => import('#/features/computers/Computers'));
