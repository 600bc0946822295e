/*
 * Serves notes under `/learn/notes`, with `id` from the path.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('NotesScreen', () => import('#/features/learning/sets/NotesScreen'));
