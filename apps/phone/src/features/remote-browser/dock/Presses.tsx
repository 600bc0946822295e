import { StyleSheet, View } from 'react-native';
import type { InputQueue } from '#/features/remote-browser/pane/input-queue';
import { useSelected } from '#/state/useSelected';

interface PressesProps {
  inputs: InputQueue;
  /** Of the page's picture, in points. */
  size: { width: number; height: number };
}

const SIZE = 28;

/** Where somebody has pressed, until they can see what came of it. */
export function Presses({ inputs, size }: PressesProps) {
  const clicks = useSelected(inputs.clicks, (all) => all);
  return clicks.map(({ x, y, w, h }, index) => (
    <View
      key={index}
      testID="page-press"
      style={[styles.press, { left: (x / w) * size.width, top: (y / h) * size.height }]}
    />
  ));
}

const styles = StyleSheet.create({
  // It lies on pages of any colour, so its own never change.
  press: {
    position: 'absolute',
    width: SIZE,
    height: SIZE,
    margin: -SIZE / 2,
    borderRadius: SIZE / 2,
    borderWidth: 2,
    borderColor: '#ffffff',
    backgroundColor: 'rgba(16, 16, 20, 0.45)',
  },
});
