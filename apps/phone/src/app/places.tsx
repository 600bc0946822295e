/*
 * Serves `/places`, leaving the import of its screen to `lateScreen`.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('PlacesScreen', () => import('#/features/places/screen/PlacesScreen'));
