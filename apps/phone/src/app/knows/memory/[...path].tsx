/*
 * Takes one or more path parts after `/knows/memory`, as `path`.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('MemoryNodeScreen', () => import('#/features/memory/topic/MemoryNodeScreen'));
