import { createSlot } from './registries';

/**
 * Filled by the shell, which knows all features. Puts their parts where other features show them: nothing that shows such
 * parts may be drawn before.
 */
export const placeFeatureParts = createSlot<() => Promise<unknown>>();
