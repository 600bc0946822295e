// What the file service takes, and what it makes of each kind of file.

/** The largest body of one upload request, in bytes. */
export const FILE_SINGLE_SHOT_MAX = 8 * 1024 * 1024;

/** The widths in pixels that it keeps images ready in. */
export const FILE_IMAGE_WIDTHS = [32, 256, 512, 1024, 2048] as const;

export const THUMB_KINDS: ReadonlySet<string> = new Set([
  'image',
  'pdf',
  'document',
  'spreadsheet',
  'presentation',
  'video',
  'model3d',
  'font',
]);

/** It renders these as a document to look at. */
export const PREVIEW_KINDS: ReadonlySet<string> = new Set(['pdf', 'document', 'spreadsheet', 'presentation']);
