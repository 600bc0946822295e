import { useCallback, useRef } from 'react';
import type { View } from 'react-native';
import { REDUCED_MOTION } from '#/design/motion/motion';
import type { ScrollView } from '#/design/surfaces/scrolling';

/** Where a followed word comes to stand, as a share of what can be seen. */
const PLACE = 0.3;
/** The line of the word, and a little of what follows. */
const ROOM = 60;

/** Keeps the word that is being said in sight, unless its reader has scrolled elsewhere. */
export function useFollowedWord() {
  const frame = useRef<View>(null);
  const content = useRef<View>(null);
  const scroller = useRef<ScrollView>(null);
  /** Within the content. */
  const last = useRef<number | null>(null);
  const onWord = useCallback((y: number) => {
    const seen = frame.current?.getBoundingClientRect();
    const whole = content.current?.getBoundingClientRect();
    if (!seen || !whole) return;
    const isInSight = (place: number) => place >= seen.top && place < seen.bottom - ROOM;
    const wasInSight = last.current !== null && isInSight(last.current + whole.top);
    last.current = y - whole.top;
    if (!wasInSight || isInSight(y)) return;
    scroller.current?.scrollTo({ y: last.current - PLACE * seen.height, animated: !REDUCED_MOTION });
  }, []);
  return { frame, content, scroller, onWord };
}
