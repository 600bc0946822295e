import { type Ref, useImperativeHandle, useLayoutEffect, useRef } from 'react';
import type { View } from 'react-native';

interface Attributes {
  'aria-disabled': 'true' | undefined;
  lang: string | undefined;
}

/**
 * Sets what React Native's browser version gets wrong. It would disable the element itself, and browsers take the focus from
 * a disabled one: a button that works for a moment would leave the keyboard nowhere. And a label in another language would
 * turn round the whole control.
 */
export function useAttributes(attributes: Attributes, ref: Ref<View> | undefined) {
  const control = useRef<View>(null);
  useImperativeHandle(ref, () => control.current as View, []);
  useLayoutEffect(() => {
    const element = control.current as unknown as HTMLElement;
    for (const [name, value] of Object.entries(attributes)) {
      if (value) element.setAttribute(name, value);
      else element.removeAttribute(name);
    }
  });
  return control;
}
