import { createContext, type ReactNode, use, useEffect } from 'react';
import { type HostInstance, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { space } from '#/design/theme';
import { useStill } from './useStill';

/** Passes on what a button does. */
export type Press = (act: () => void) => void;

interface AnswerRowProps {
  /** Draws the buttons. Each goes through `press`, except for a no where silence may allow: that counts at once. */
  children: (press: Press) => ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** Has the list around them hold them still; returns how to end that. Null outside of such a list. */
export const HoldsAnswers = createContext<((row: HostInstance) => () => void) | null>(null);

/** Buttons that answer a question. */
export function AnswerRow({ children, style }: AnswerRowProps) {
  const { place, ifStill } = useStill();
  const { ref } = place;
  const hold = use(HoldsAnswers);
  useEffect(() => (ref.current ? hold?.(ref.current) : undefined), [hold, ref]);
  return (
    <View {...place} role="group" style={[styles.row, style]}>
      {children(ifStill)}
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) } });
