import { type ReactNode, useRef } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { space } from '#/design/theme';
import { useStill } from './useStill';

/** Passes on what a button does. */
export type Press = (act: () => void) => void;

interface AnswerRowProps {
  /** Draws the buttons. */
  children: (press: Press) => ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** Buttons that answer a question: they take no press while they have just come or moved. */
export function AnswerRow({ children, style }: AnswerRowProps) {
  const row = useRef<View>(null);
  const { isStill, ifStill } = useStill(row);
  return (
    <View
      ref={row}
      role="group"
      aria-disabled={!isStill}
      style={[styles.row, style, { pointerEvents: isStill ? 'auto' : 'none' }]}
    >
      {children(ifStill)}
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) } });
