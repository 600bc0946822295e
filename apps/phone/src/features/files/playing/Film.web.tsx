import type { ComponentType } from 'react';
import type { FilmProps } from './film-props';

/** A film that plays, with the browser's own controls. */
export const Film: ComponentType<FilmProps> | null = ({ uri, label }) => (
  // biome-ignore lint/a11y/useMediaCaption: people's own films have none.
  <video src={uri} aria-label={label} autoPlay controls playsInline style={FILLING} />
);

const FILLING = { position: 'absolute', width: '100%', height: '100%', backgroundColor: '#000000' } as const;
