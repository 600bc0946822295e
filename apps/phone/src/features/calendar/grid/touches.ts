import type { RefObject } from 'react';
import type { View } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';

/** A drag that begins once the finger has rested. */
export const heldDrag = (holdMs: number) => Gesture.Pan().activateAfterLongPress(holdMs);

/** On a phone, whoever drags something has the finger to themselves. */
export const holdScroll = (_held: boolean): void => {};
export const useHeldScroll = (_view: RefObject<View | null>): void => {};
export const useNoClicks = (_view: RefObject<View | null>): void => {};
