import { useState } from 'react';

/** The addresses that somebody has asked for: a list may take a picture away and bring it back. */
const opened = new Set<string>();

/**
 * Whether a picture may load. Whoever owns its address hears of that, and an answer can write into the address what was
 * said in the chat: so pictures from the web wait until they are asked for.
 */
export function useOpenedPicture(src: string): [isOpen: boolean, open: () => void] {
  const [, setAsked] = useState(src);
  const open = () => {
    opened.add(src);
    setAsked('');
  };
  return [!/^https?:/i.test(src) || opened.has(src), open];
}
