import type { ToolStep } from '@ruvo/client/transcript/turns';
import { type ReactElement, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { height, space } from '#/design/theme';
import { useRoomLeft } from '#/features/thread/list/sight';

interface StepRowsProps {
  steps: ToolStep[];
  draw: (step: ToolStep, index: number) => ReactElement;
}

const TOGETHER = 12;
const GAP = space(1);

/** The rows of a group. There may be hundreds: those that nobody is near only leave their room. */
export const StepRows = ({ steps, draw }: StepRowsProps) =>
  Array.from({ length: Math.ceil(steps.length / TOGETHER) }, (_, part) => (
    <Part key={part} from={part * TOGETHER} steps={steps} draw={draw} />
  ));

function Part({ from, steps, draw }: StepRowsProps & { from: number }) {
  const view = useRef<View>(null);
  const some = steps.slice(from, from + TOGETHER);
  const isLong = steps.length > TOGETHER;
  const room = useRoomLeft(view, isLong ? some.length * (height.md + GAP) - GAP : null);
  return (
    <View ref={view} style={room === null ? styles.rows : { height: room }}>
      {room === null ? some.map((step, index) => draw(step, from + index)) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  // The touch areas of two rows meet in the middle.
  rows: { gap: GAP },
});
