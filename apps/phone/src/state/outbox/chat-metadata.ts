// What travels with a message besides its text and files, and the choice of how long the assistant thinks about it.

import { THINKING_KEY } from '#/state/storage/device-keys';
import { devicePref } from '#/state/storage/device-pref';

export type ThinkingLevel = 'medium' | 'low';

export interface ChatMetadata {
  thinking?: ThinkingLevel;
  /** The study context of the chat. */
  edu?: Record<string, unknown>;
}

/** "Think longer": on or off. */
export const thinkingPref = devicePref(THINKING_KEY, (stored) => stored === true);

export const thinkingLevel = (longer = thinkingPref.get()): ThinkingLevel => (longer ? 'medium' : 'low');

export const withThinking = (metadata?: ChatMetadata, level = thinkingLevel()): ChatMetadata => ({
  ...metadata,
  thinking: level,
});

/** The level once the stored choice is known. */
export async function thinkingOnce(): Promise<ThinkingLevel> {
  await thinkingPref.ready;
  return thinkingLevel();
}
