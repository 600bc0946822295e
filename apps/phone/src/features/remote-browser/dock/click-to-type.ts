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
  return {
    field,
    /** For the page. */
    page: {
      onMouseDown(event: MouseEvent) {
        // The focus stays in its field, and a phone's keyboard with it.
        event.preventDefault();
        if (typesOnScreen() || !field.current) return;
        field.current.focus();
        isByMouse = true;
      },
    },
    /** For the field. `onTab` takes the key into the page. */
    typing: (onTab: () => void): object => ({
      onMouseDown() {
        isByMouse = true;
      },
      onBlur({ target }: FocusEvent) {
        // Who fetches a password from another window comes back to the field.
        if (isByMouse && document.activeElement !== target) isByMouse = false;
      },
      onKeyPress(event: { nativeEvent: KeyboardEvent; preventDefault: () => void }) {
        const { key, shiftKey, isComposing } = event.nativeEvent;
        if (!isByMouse || key !== 'Tab' || shiftKey || isComposing) return;
        event.preventDefault();
        onTab();
      },
    }),
  };
}
