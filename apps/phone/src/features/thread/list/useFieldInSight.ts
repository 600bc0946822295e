import { type RefObject, useCallback, useEffect } from 'react';
import type { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { focusedField, keyboard, useKeyboardInset } from '#/design/fields/keyboard';
import type { ListHandle } from './list-props';

const MARGIN = 16;

/**
 * Scrolls until the keyboard covers nothing of the field in which somebody writes. Returns what looks after it whenever
 * another one has the focus.
 */
export function useFieldInSight(thread: RefObject<View | null>, list: ListHandle | null) {
  const { bottom } = useSafeAreaInsets();
  const covered = useKeyboardInset();
  const look = useCallback(() => {
    const frame = thread.current;
    const lift = covered.value - bottom;
    if (!frame || !list || lift <= 0) return;
    focusedField()?.measureLayout(frame, (_left, top, _width, height) =>
      frame.measure((_x, _y, _frameWidth, frameHeight) => {
        const hidden = top + height + MARGIN - (frameHeight - lift);
        // The composer's own field lies below the thread.
        if (hidden > 0 && top < frameHeight) {
          void list.scrollToOffset({ offset: list.getState().scroll + hidden, animated: true });
        }
      }),
    );
  }, [thread, list, bottom, covered]);
  useEffect(() => keyboard.onShown(look), [look]);
  return look;
}
