/*
 * Takes one or more path parts after `/knows/skills`, as `path`.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('SkillScreen', () => import('#/features/memory/skills/SkillScreen'));
