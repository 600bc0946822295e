import { useEffect } from 'react';
import { onBackButton } from '#/platform/back-button';
import type { Overlay } from './overlay';

/** While something lies over the screens, the phone's back button closes it. */
export function useOverlay({ open, close }: Overlay) {
  useEffect(() => (open ? onBackButton(close) : undefined), [open, close]);
}
