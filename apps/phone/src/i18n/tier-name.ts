import type { ModelTier } from '@ruvo/protocol/chats/model-tiers';

const NAMES: Record<ModelTier, string> = { smart: 'Best', fast: 'Fast' };

/** What people know the tier as; without one, the chat has the default model. */
export const tierName = (tier?: ModelTier | null): string => (tier && NAMES[tier]) || 'Default';
