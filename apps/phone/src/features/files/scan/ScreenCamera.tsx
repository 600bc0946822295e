import type { ComponentProps } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { Camera } from '#/platform/Camera';

/** The camera of a screen. It is off, and so is the phone's light for it, while another screen lies over that one. */
export const ScreenCamera = (props: ComponentProps<typeof Camera>) =>
  useScreenFocused() ? <Camera {...props} /> : null;
