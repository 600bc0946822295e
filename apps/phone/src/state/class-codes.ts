import { createSlot } from './registries';

/** Opens what a laptop's class code leads to, in the place of the screen that scanned it. Filled by learning. */
export const openClassCode = createSlot<(token: string) => void>();
