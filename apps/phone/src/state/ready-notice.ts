import { createSlot } from './registries';

/** Asks for leave to notify where nobody asked before, and tells whether a notification will come. Push fills it. */
export const askReadyNotice = createSlot<() => Promise<boolean>>();
