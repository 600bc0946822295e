import { useState } from 'react';
import { rise } from '#/design/motion/entrances';

const NEW_FOR_MS = 1000;

/** How a turn comes in. One that has just begun rises; one that was loaded or scrolled into view is simply there. */
export function useEntrance(begunAt = 0) {
  const [entrance] = useState(() => (Date.now() - begunAt < NEW_FOR_MS ? rise() : undefined));
  return entrance;
}
