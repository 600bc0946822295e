import type { ComponentProps } from 'react';
import { IconButton } from '#/design/buttons/IconButton';
import { ON_CAMERA } from './on-camera';

/** A round button over the camera's picture. */
export const GlassButton = (props: Omit<ComponentProps<typeof IconButton>, 'color' | 'bg'>) => (
  <IconButton {...props} color={ON_CAMERA.text} bg={ON_CAMERA.glass} />
);
