// What links in a text lead to. The features that know files and study items fill this; until then, their links show as
// plain words.

import type { EduLinkKind } from '@ruvo/protocol/learning/edu-link';
import type { EduCard } from '@ruvo/visuals/markdown/card-owners';
import { type ComponentType, createContext } from 'react';
import { createSlot } from './registries';

interface FileViews {
  /** A stored picture, as wide as the text. */
  FileImage: ComponentType<{ id: string; alt: string }>;
  /** Any other picture that a text names. */
  WebPicture: ComponentType<{ src: string; alt: string }>;
  FileCard: ComponentType<{ id: string; name: string }>;
  /** The small form of a card, for lists. */
  FileChip: ComponentType<{ id: string; name: string }>;
  /** A file that the assistant named by its path. */
  MediaFileCard: ComponentType<{ path: string }>;
  openStored: (id: string, name: string) => void;
  openMediaPath: (path: string, answer: string, answeredAt?: number) => void;
}

/** The answer around a link. When it names a path, that may hold another file than it did in an older answer. */
export const AnswerContext = createContext('');
/** When it ended, by the server's clock, as far as that is known. */
export const AnsweredAt = createContext<number | undefined>(undefined);

export const fileViews = createSlot<FileViews>();

interface StudyViews {
  EduLinkCard: ComponentType<EduCard>;
  openItem: (kind: EduLinkKind, id: string) => void;
}

export const studyViews = createSlot<StudyViews>();
