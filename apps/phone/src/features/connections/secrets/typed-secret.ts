import { useRef, useState } from 'react';
import type { TextInputHandle, TextInputProps } from '#/design/fields/TextInput';
import { useKeepScreens } from '#/design/keep-screens';

/** For a field whose text nobody but its writer should see. Password managers and keyboards keep out of it, too. */
export const SECRET_FIELD = {
  secureTextEntry: true,
  autoComplete: 'off',
  importantForAutofill: 'no',
  textContentType: 'oneTimeCode',
} as const satisfies TextInputProps;

/**
 * A secret while it is typed. It stands in the field and in here, apart from all that is drawn, kept or reported, and goes
 * with the field.
 */
export function useTypedSecret() {
  const text = useRef('');
  const input = useRef<TextInputHandle>(null);
  const [{ isEmpty, isBlank }, setLack] = useState({ isEmpty: true, isBlank: true });
  useKeepScreens(!isEmpty);
  const onChangeText = (typed: string) => {
    text.current = typed;
    setLack({ isEmpty: typed === '', isBlank: typed.trim() === '' });
  };
  return {
    isEmpty,
    /** There is nothing in it but blanks. */
    isBlank,
    read: () => text.current,
    clear() {
      input.current?.clear();
      onChangeText('');
    },
    field: { ...SECRET_FIELD, ref: input, onChangeText },
  };
}
