import type { FramePictureProps } from './frame-picture-props';

/** The page's latest picture. A browser shows the one before it until it has loaded. */
export const FramePicture = ({ frame }: FramePictureProps) => (
  <img
    src={`data:image/jpeg;base64,${frame.data}`}
    alt=""
    draggable={false}
    decoding="sync"
    style={{ position: 'absolute', width: '100%', height: '100%' }}
  />
);
