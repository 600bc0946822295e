import { createSlot } from './registries';

/**
 * Filled by the push feature. Asks for permission to send notifications, unless that was asked before, and returns
 * whether one will come when the user's instance is ready.
 */
export const askReadyNotice = createSlot<() => Promise<boolean>>();
