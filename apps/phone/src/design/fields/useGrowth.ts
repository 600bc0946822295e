import type { RefObject } from 'react';
import type { TextInput } from 'react-native';

/** A phone's text field grows by itself. */
export function useGrowth(_field: RefObject<TextInput | null>, _text: string | undefined) {}
