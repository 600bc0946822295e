import { isText, listOf } from '@ruvo/protocol/values/json-record';
import { createContext, type PropsWithChildren, use, useLayoutEffect, useMemo, useState } from 'react';
import { devicePref } from '#/state/storage/device-pref';

/** So many addresses are remembered. */
const MOST = 300;

/** The addresses that somebody has asked for, oldest first. */
const opened = devicePref('ruvo.pictures.v1', (stored) => listOf(stored).filter(isText));
export const forgetOpenedPictures = opened.reset;

interface Waiting {
  /** An address for each picture that isn't open. */
  all: readonly string[];
  change: (update: (all: readonly string[]) => readonly string[]) => void;
}

const WaitingHere = createContext<Waiting>({ all: [], change: () => {} });

/** An answer or a card: one press opens all pictures that stand in it by then. */
export function PicturesTogether({ children }: PropsWithChildren) {
  const [all, change] = useState<readonly string[]>([]);
  return <WaitingHere value={useMemo(() => ({ all, change }), [all])}>{children}</WaitingHere>;
}

/**
 * Whether a picture may load. Whoever owns its address hears of that, and an answer can write into the address what was
 * said in the chat: so pictures from the web wait until they are asked for.
 */
export function useOpenedPicture(src: string) {
  const known = opened.use();
  const { all, change } = use(WaitingHere);
  const isOpen = !/^https?:/i.test(src) || known.includes(src);
  useLayoutEffect(() => {
    if (isOpen) return;
    change((before) => [...before, src]);
    return () => change((before) => before.filter((_, index) => index !== before.indexOf(src)));
  }, [isOpen, src, change]);
  return {
    isOpen,
    title: all.length > 1 ? ('Show pictures' as const) : ('Show picture' as const),
    open: () => opened.set([...new Set([...opened.get(), ...all, src])].slice(-MOST)),
  };
}
