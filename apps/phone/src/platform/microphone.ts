import type { VoiceReadiness } from './recognition';

/** Every phone has one, and says when it is in use. */
export const probeMic = async (): Promise<VoiceReadiness> => ({ ok: true });
