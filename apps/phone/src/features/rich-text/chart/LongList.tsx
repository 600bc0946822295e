import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { ScrollView } from '#/design/surfaces/scrolling';

interface LongListProps<T> {
  items: T[];
  rowHeight: number;
  draw: (item: T, index: number) => ReactNode;
}

/** Lists up to this length stand on the page as they are. */
const SHORT = 100;
const VISIBLE = 12;
/** Rows are drawn so many at a time, beginning before those that are seen. */
const STEP = 20;

/** Rows of one height. Thousands of them scroll in a box of their own, and only those nearby are drawn. */
export function LongList<T>({ items, rowHeight, draw }: LongListProps<T>) {
  const [step, setStep] = useState(0);
  if (items.length <= SHORT) return items.map(draw);
  const first = Math.max(0, (step - 1) * STEP);
  return (
    <ScrollView
      nestedScrollEnabled
      tabIndex={0}
      style={{ maxHeight: VISIBLE * rowHeight }}
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => setStep(Math.floor(nativeEvent.contentOffset.y / rowHeight / STEP))}
    >
      <View style={{ height: items.length * rowHeight, paddingTop: first * rowHeight }}>
        {items.slice(first, first + 3 * STEP).map((item, i) => draw(item, first + i))}
      </View>
    </ScrollView>
  );
}
