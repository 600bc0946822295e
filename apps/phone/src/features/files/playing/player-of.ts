import type { FileKind } from '@ruvo/client/files/file-kinds';
import type { ComponentType } from 'react';
import { openSound } from '#/platform/sound';
import { Film } from './Film';
import { FilmCard } from './FilmCard';
import type { PlayerProps } from './player-props';
import { SoundCard } from './SoundCard';

/** What plays files of this kind in their place. Null where another app has to. */
export function playerOf(kind: FileKind): ComponentType<PlayerProps> | null {
  if (kind === 'audio' && openSound) return SoundCard;
  return kind === 'video' && Film ? FilmCard : null;
}
