import type { RefObject } from 'react';
import type { TextInput } from 'react-native';

/** A phone's text field keeps its caret by itself. */
export function useCaret(_field: RefObject<TextInput | null>, _text: string | undefined) {}
