/*
 * Serves `/shopify/agents`, a fixed name that wins over `[id]`.
 */
import { lateScreen } from '#/shell/late-screen';

export default lateScreen('AgentsScreen', () => import('#/features/stores/agents/AgentsScreen'));
