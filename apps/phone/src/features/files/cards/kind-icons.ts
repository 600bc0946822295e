/*
 * Gives each kind of file its icon, and finds the icon for a file by working out its kind from
 * name and type first.
 */
import { type FileKind, fileKindOf } from '@ruvo/client/files/file-kinds';
import type { IconName } from '#/design/icons/Icon';

/**
 * The Record type asks for an entry for each FileKind, so a kind added there doesn't compile until
 * it has an icon here.
 */
export const KIND_ICONS: Readonly<Record<FileKind, IconName>> = {
  image: 'image-outline',
  pdf: 'document-text-outline',
  document: 'document-text-outline',
  spreadsheet: 'grid-outline',
  presentation: 'easel-outline',
  audio: 'musical-notes-outline',
  video: 'film-outline',
  archive: 'archive-outline',
  model3d: 'cube-outline',
  text: 'document-outline',
  code: 'code-slash-outline',
  data: 'server-outline',
  font: 'text-outline',
  other: 'document-outline',
};

export const fileIcon = (name: string, mime?: string): IconName => KIND_ICONS[fileKindOf(name, mime)];
