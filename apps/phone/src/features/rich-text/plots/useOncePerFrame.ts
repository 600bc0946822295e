import { useEffect, useState } from 'react';

/** Runs `apply`, which stays the same, with the newest value at most once for each picture on screen: fingers report more often. */
export function useOncePerFrame<T>(apply: (value: T) => void): (value: T) => void {
  const [{ show, cancel }] = useState(() => {
    let frame: number | null = null;
    let newest: T;
    return {
      show(value: T) {
        newest = value;
        frame ??= requestAnimationFrame(() => {
          frame = null;
          apply(newest);
        });
      },
      cancel: () => {
        if (frame !== null) cancelAnimationFrame(frame);
        frame = null;
      },
    };
  });
  useEffect(() => cancel, [cancel]);
  return show;
}
