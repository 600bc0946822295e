import type { RefObject } from 'react';
import type { View } from 'react-native';
import type { ZoomControls } from './zoom-controls';

/** Phones have fingers. */
export const useKeysAndWheel = (_viewer: RefObject<View | null>, _controls: ZoomControls) => {};
