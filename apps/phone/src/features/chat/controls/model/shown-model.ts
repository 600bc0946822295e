import type { ModelState } from '@ruvo/client/chats/sessions-domain';
import type { ModelTier } from '@ruvo/protocol/chats/model-tiers';

/** The state with what was chosen since: a tier, or null for the default. Null when the server has no tier to offer. */
export function shownModel(state: ModelState | null, choice?: ModelTier | null): ModelState | null {
  if (!state?.tiers.some(({ available }) => available)) return null;
  return choice === undefined ? state : { ...state, choice, effective: choice ?? state.default };
}
