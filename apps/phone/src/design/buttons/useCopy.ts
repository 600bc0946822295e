import { useState } from 'react';
import { announce } from '#/design/text/announce';
import { copyText } from '#/platform/clipboard';

/** Copies a text, and tells for a moment that it has. Where that fails nothing is said: the text can still be selected. */
export function useCopy(text: string, shownFor = 1400) {
  const [copied, setCopied] = useState(false);
  const copy = async () => {
    try {
      await copyText(text);
    } catch {
      return;
    }
    setCopied(true);
    announce('Copied');
    setTimeout(() => setCopied(false), shownFor);
  };
  return [copied, copy] as const;
}
