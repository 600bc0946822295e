import { type ReactNode, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '#/design/theme';
import { useStill } from '#/features/approvals/useStill';

interface AnswerRowProps {
  /** Draws the buttons. Each passes on what it does. */
  children: (press: (act: () => void) => void) => ReactNode;
}

/** Buttons that answer a question: they take no press while they have just come or moved. */
export function AnswerRow({ children }: AnswerRowProps) {
  const row = useRef<View>(null);
  const { isStill, ifStill } = useStill(row);
  return (
    <View
      ref={row}
      role="group"
      aria-disabled={!isStill}
      style={[styles.row, { pointerEvents: isStill ? 'auto' : 'none' }]}
    >
      {children(ifStill)}
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) } });
