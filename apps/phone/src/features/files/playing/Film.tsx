import type { ComponentType } from 'react';
import type { FilmProps } from './film-props';

/** Null: on phones, another app plays films. */
export const Film: ComponentType<FilmProps> | null = null;
