import { type PropsWithChildren, type RefObject, useEffect, useRef, useState } from 'react';
import { Stagger } from '#/design/motion/Stagger';

/** True in the moment when a list shows for the first time. */
export function useFirstShow(shows: boolean): RefObject<boolean> {
  const isFirst = useRef(true);
  useEffect(() => {
    if (shows) isFirst.current = false;
  }, [shows]);
  return isFirst;
}

interface CardEntranceProps extends PropsWithChildren {
  i: number;
  isFirst: RefObject<boolean>;
}

/** The first cards come in one by one. Whatever is searched or scrolled for after that is there at once. */
export function CardEntrance({ i, isFirst, children }: CardEntranceProps) {
  const [comesIn] = useState(() => isFirst.current);
  return comesIn ? <Stagger i={i}>{children}</Stagger> : children;
}
