import { type RefObject, useCallback, useEffect, useRef } from 'react';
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
  const own = useRef<ReturnType<typeof focusedField>>(null);
  const look = useCallback(() => {
    const frame = thread.current;
    const field = focusedField();
    const lift = covered.value - bottom;
    // The composer's field isn't in the thread, nor is that of a sheet.
    if (!frame || !list || lift <= 0 || field !== own.current) return;
    field?.measureLayout(frame, (_left, top, _width, height) =>
      frame.measure((_x, _y, _frameWidth, frameHeight) => {
        const hidden = top + height + MARGIN - (frameHeight - lift);
        if (hidden > 0) {
          void list.scrollToOffset({ offset: list.getState().scroll + hidden, animated: true });
        }
      }),
    );
  }, [thread, list, bottom, covered]);
  useEffect(() => keyboard.onShown(look), [look]);
  return useCallback(() => {
    own.current = focusedField();
    look();
  }, [look]);
}
