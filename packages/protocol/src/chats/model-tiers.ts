// A chat or a helper can run on a tier instead of a named model.

export const MODEL_TIERS = ['smart', 'fast'] as const;
export type ModelTier = (typeof MODEL_TIERS)[number];

type ThinkingLevel = 'low' | 'medium' | 'high';

export const NEON_LOW = 'gemini-4-neon-low';
export const NEON_MEDIUM = 'gemini-4-neon-medium';
export const NEON_HIGH = 'gemini-4-neon-high';

export const MODEL_THINKING_LEVEL = {
  [NEON_LOW]: 'low',
  [NEON_MEDIUM]: 'medium',
  [NEON_HIGH]: 'high',
} as const satisfies Record<string, ThinkingLevel>;

/** How much each tier thinks. "default" is for chats without a tier. */
export const TIER_THINKING = {
  smart: 'high',
  fast: 'low',
  default: 'medium',
} as const satisfies Record<ModelTier | 'default', ThinkingLevel>;

export const MODEL_TIER_MODELS = {
  smart: NEON_HIGH,
  fast: 'gemini-3.8-flash',
} as const satisfies Record<ModelTier, string>;

export const isModelTier = (value: unknown): value is ModelTier => MODEL_TIERS.some((tier) => tier === value);

/** Background work thinks less than the chat that started it. */
export const backgroundModel = (model: string) => (model === NEON_MEDIUM ? NEON_LOW : model);

/** A table from tier to model as the text of an environment setting: "smart=…,fast=…". */
export function modelTiersEnv(models: Readonly<Record<string, string | null | undefined>>): string {
  const tiers = [...MODEL_TIERS, ...Object.keys(models).filter((tier) => !isModelTier(tier))];
  return tiers.flatMap((tier) => (models[tier] ? [`${tier}=${models[tier]}`] : [])).join(',');
}
