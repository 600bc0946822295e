/*
 * Draws the handle that reorders a row in three ways: a drag through the gesture it is given,
 * arrow keys in a browser, and a screen reader's actions. The last two end in onStep, and the
 * parent decides whether the step is possible.
 */
import { type AccessibilityActionEvent, Platform, StyleSheet, View } from 'react-native';
import { GestureDetector, type PanGesture } from 'react-native-gesture-handler';
import { MIN_HIT } from '#/design/buttons/touch-area';
import { Icon } from '#/design/icons/Icon';
import { speak } from '#/design/text/speak';
import { textOf, verbatim } from '#/design/text/verbatim';
import { colors, radius } from '#/design/theme';
import { themed } from '#/design/themed';
import { trf } from '#/i18n/lookup';

interface GripProps {
  gesture: PanGesture;
  /** Of the row that it moves. */
  title: string;
  /** From 1. */
  place: number;
  count: number;
  /**
   * -1 moves the row towards the top and 1 towards the bottom, so place 3 becomes 2 with -1.
   */
  onStep: (step: 1 | -1) => void;
}

const KEYS: Partial<Record<string, 1 | -1>> = { ArrowUp: -1, ArrowDown: 1 };

/** What a row is dragged by. Keys and a screen reader's swipes move it step by step. */
export function Grip({ gesture, title, place, count, onStep }: GripProps) {
  // Elsewhere this is false, and spreading false adds no props.
  const keys = Platform.OS === 'web' && {
    tabIndex: 0 as const,
    onKeyDown: (event: { key: string; preventDefault: () => void }) => {
      const step = KEYS[event.key];
      if (!step) return;
      // Keeps the arrow from scrolling the page as well. It comes after the check, so Tab and
      // other keys keep their usual effect.
      event.preventDefault();
      onStep(step);
    },
  };
  // To a screen reader the grip is a slider whose value is the row's place. "Increment" gives -1
  // nonetheless: it belongs to the upward swipe, and up in the list means a lower place.
  return (
    <GestureDetector gesture={gesture}>
      <View
        {...keys}
        accessible
        role="slider"
        aria-label={textOf(speak('Reorder', verbatim(title)))}
        accessibilityHint={textOf('Drag up or down to reorder')}
        aria-valuemin={1}
        aria-valuemax={count}
        aria-valuenow={place}
        aria-valuetext={trf('{position} of {total}', { position: place, total: count })}
        accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
        onAccessibilityAction={({ nativeEvent }: AccessibilityActionEvent) =>
          onStep(nativeEvent.actionName === 'increment' ? -1 : 1)
        }
        style={styles.grip}
      >
        <Icon name="reorder-two" size={18} color={colors.textFaint} />
      </View>
    </GestureDetector>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    grip: {
      // Its icon ends where the page's text does.
      width: MIN_HIT,
      marginEnd: -13,
      minHeight: MIN_HIT,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: radius.sm,
      outlineColor: colors.accent,
      cursor: 'pointer',
    },
  }),
);
