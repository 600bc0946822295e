import type { OpenSound } from './sound-state';

/** Null: on phones, another app plays stored sound. */
export const openSound: OpenSound | null = null;
