import { createRef } from 'react';
import { typesOnScreen } from '#/design/fields/keyboard';
import type { TextInputHandle } from '#/design/fields/TextInput';

export type ClickToType = ReturnType<typeof clickToType>;

/**
 * Whoever clicks into a page types there: the field below it takes the focus, and Tab goes on in the page. Who came to the field by
 * keyboard leaves it in the same way. A phone hears of no mouse.
 */
export function clickToType() {
  const field = createRef<TextInputHandle>();
  let isByMouse = false;
  const take = () => {
    field.current?.focus();
    isByMouse = true;
  };
  return {
    field,
    /** Another page has come to the front, such as a window that was opened there: once it is seen, they go on typing in it. */
    async goOn(seen: Promise<unknown> | null) {
      if (!isByMouse) return;
      isByMouse = false;
      await seen;
      // Unless they are somewhere else by now.
      if (field.current && (document.activeElement as HTMLElement | null)?.tabIndex === -1) take();
    },
    /** For the page. */
    page: {
      onMouseDown(event: MouseEvent) {
        const isOnScreen = typesOnScreen();
        // While the assistant is at work there is none. What is typed now must not go into the message either.
        if (!isOnScreen && !field.current) return;
        // The focus stays in its field, and a phone's keyboard with it.
        event.preventDefault();
        if (!isOnScreen) take();
      },
    },
    /** For the field. `onKey` takes a key into the page. */
    typing: (onKey: (key: 'Tab' | 'Backspace') => void): object => ({
      onMouseDown() {
        isByMouse = true;
      },
      onBlur({ target }: FocusEvent) {
        // Who fetches a password from another window comes back to the field.
        if (isByMouse && document.activeElement !== target) isByMouse = false;
      },
      onKeyPress(event: { nativeEvent: KeyboardEvent; preventDefault: () => void }) {
        const { key, shiftKey, isComposing } = event.nativeEvent;
        if (isComposing) return;
        // Keyboards on a screen may tell of it only once the letter is gone, and have a button for it beside the field.
        if (key === 'Backspace' && !typesOnScreen()) onKey(key);
        if (!isByMouse || key !== 'Tab' || shiftKey) return;
        event.preventDefault();
        onKey(key);
      },
    }),
  };
}
