/*
 * Serves `/learn/review`, whose screen is kept with the learning cards.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('ReviewScreen', () => import('#/features/learning/cards/ReviewScreen'));
