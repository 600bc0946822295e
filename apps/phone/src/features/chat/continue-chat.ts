// A chat that has grown too long goes on in a new one, which begins with what it should know.

import { continueMessage } from '@ruvo/client/transcript/markers';
import { continueFrom } from '@ruvo/client/transcript/turn-views';
import type { Turn } from '@ruvo/client/transcript/turns';
import { cutText } from '@ruvo/protocol/values/cut-text';
import { trf } from '#/i18n/lookup';
import type { FirstMessage } from '#/state/chats/first-message';

const NAME_MAX = 60;

/** Takes up what was asked last before that turn; null when nothing was. */
export function buildContinue(turns: Turn[], turnId: string, title?: string | null): FirstMessage | null {
  const material = continueFrom(turns, turnId);
  if (!material) return null;
  const name = cutText(title?.trim() || material.ask, NAME_MAX).trim();
  return {
    text: continueMessage({ ...material, title }),
    title: trf('{title} (continued)', { title: name }),
  };
}
