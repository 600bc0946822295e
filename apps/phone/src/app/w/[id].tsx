/*
 * Serves one workspace under the short path `/w`, with its `id`.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('WorkspaceScreen', () => import('#/features/workspaces/screen/WorkspaceScreen'));
