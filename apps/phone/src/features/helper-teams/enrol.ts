/*
 * Hands onResync a callback that refreshes the swarm store.
 */
import { onResync } from '#/state/registries';
import { swarmRefresh } from './state/swarm-store';

export const enrolHelperTeams = () => onResync(() => swarmRefresh());
