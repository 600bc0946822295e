import { DAY_MIN, isSameDay, minutesOfDay } from '@ruvo/client/time/days';
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { REDUCED_MOTION } from '#/design/motion/motion';
import type { ScrollView } from '#/design/surfaces/scrolling';
import { setCalendar, useCalendar } from '#/features/calendar/calendar-state';
import type { Folding } from '#/features/calendar/useFolding';
import { clock } from '#/platform/clock';
import type { InSight } from './event-place';
import { firstMinute, type Grid, minuteBefore, minutesAt, yOf } from './grid-drags';

/** So much of what is sought is to be in sight. */
const LEAST_MIN = 30;

/** Scrolls the hours: at first to what comes next, and later to what is sought. */
export function useHours(grid: Grid, workStart: string, folding?: Folding) {
  const { scale } = grid;
  const sought = useCalendar((state) => state.sought);
  const isHere = sought !== null && grid.days.some((day) => isSameDay(day, sought.time));
  const scroller = useRef<ScrollView>(null);
  const [first] = useState(() =>
    firstMinute(grid, isHere && !sought.allDay ? sought.time : clock.now(), workStart),
  );
  const [contentOffset] = useState({ x: 0, y: yOf(first, scale) });
  const inSight = useRef<InSight>({ from: first, to: DAY_MIN });
  const scrolledAt = useRef(Number.NEGATIVE_INFINITY);

  const height = useRef(0);
  const toFirst = () => scroller.current?.scrollTo({ y: yOf(inSight.current.from, scale), animated: false });
  // Browsers don't know `contentOffset`, and larger letters make the hours taller.
  useLayoutEffect(toFirst, [scale]);
  useEffect(() => {
    if (!isHere) return;
    setCalendar({ sought: null });
    const minute = minutesOfDay(sought.time);
    const { from, to } = inSight.current;
    if (sought.allDay || (minute >= from && minute + LEAST_MIN <= to)) return;
    scroller.current?.scrollTo({ y: yOf(minuteBefore(sought.time), scale), animated: !REDUCED_MOTION });
  }, [isHere, sought, scale]);

  const look = (from: number) => {
    inSight.current = { from, to: from + minutesAt(height.current, scale) };
  };
  return {
    inSight,
    /** When they moved last. */
    scrolledAt,
    props: {
      ref: scroller,
      contentOffset,
      scrollEventThrottle: 50,
      // A browser tells of touches alone, and a phone ends them as it begins to scroll.
      onTouchStart: () => folding?.onTouch(true),
      onTouchEnd: () => folding?.onTouch(false),
      onScrollBeginDrag: () => folding?.onTouch(true),
      onScrollEndDrag: () => folding?.onTouch(false),
      onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
        const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
        scrolledAt.current = clock.elapsed();
        look(minutesAt(contentOffset.y, scale));
        // An iPhone scrolls beyond the end, and back by itself.
        folding?.onScroll(Math.min(contentOffset.y, contentSize.height - layoutMeasurement.height));
      },
      onLayout({ nativeEvent }: LayoutChangeEvent) {
        // A browser scrolls nothing that is hidden.
        if (height.current <= 0) toFirst();
        height.current = nativeEvent.layout.height - (folding?.room ?? 0);
        look(inSight.current.from);
      },
    },
  };
}
