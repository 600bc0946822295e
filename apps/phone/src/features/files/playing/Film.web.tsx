import { type ComponentType, useEffect, useRef } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import type { FilmProps } from './film-props';

/** A film that plays as soon as it is there, with the browser's own controls. It waits while another screen is in front. */
export const Film: ComponentType<FilmProps> | null = ({ uri, label, onError }) => {
  const video = useRef<HTMLVideoElement>(null);
  const inFront = useScreenFocused();
  // It takes the place of the button that was pressed, and the keyboard with it.
  useEffect(() => video.current?.focus(), []);
  useEffect(() => {
    if (!inFront) video.current?.pause();
  }, [inFront]);
  return (
    // biome-ignore lint/a11y/useMediaCaption: people's own films have none.
    <video
      ref={video}
      src={uri}
      aria-label={label}
      autoPlay
      controls
      playsInline
      onError={onError}
      style={FILLING}
    />
  );
};

const FILLING = { position: 'absolute', width: '100%', height: '100%', backgroundColor: '#000000' } as const;
