// What kind of thing a file is, by its name or else its MIME type.

export const KIND_EXTENSIONS = {
  image: 'png jpg jpeg gif webp bmp tif tiff heic heif avif svg ico',
  pdf: 'pdf',
  document: 'doc docx odt rtf pages epub dotx eml msg',
  spreadsheet: 'xls xlsx xlsm ods numbers tsv csv',
  presentation: 'ppt pptx odp key potx',
  audio: 'mp3 wav m4a aac ogg oga opus flac weba aiff',
  video: 'mp4 mov webm mkv avi m4v ogv',
  archive: 'zip tar gz tgz bz2 xz 7z rar zst',
  model3d: 'stl obj glb gltf ply off 3mf step stp fbx usdz',
  text: 'txt md markdown rst log tex',
  code: 'js mjs cjs ts tsx jsx py rb go rs java kt swift c h cc cpp hpp cs php sh bash zsh sql html htm css scss lua r scala dart vue svelte',
  data: 'json jsonl ndjson xml yaml yml toml ini parquet sqlite db geojson',
  font: 'ttf otf woff woff2',
  other: '',
} as const;

/**
 * Taken from the keys above, so a new kind won't compile until the records keyed by it, such as
 * the labels here and the search words, have an entry too.
 */
export type FileKind = keyof typeof KIND_EXTENSIONS;

/**
 * Its keys are also the list by which `knownKind` tells whether a server's kind is known.
 */
export const KIND_LABELS: Readonly<Record<FileKind, string>> = {
  image: 'Image',
  pdf: 'PDF',
  document: 'Document',
  spreadsheet: 'Spreadsheet',
  presentation: 'Presentation',
  audio: 'Audio',
  video: 'Video',
  archive: 'Archive',
  model3d: '3D model',
  text: 'Text',
  code: 'Code',
  data: 'Data',
  font: 'Font',
  other: 'File',
};

/**
 * Turns the lists round, from extension to kind. An extension listed twice would end with the
 * later kind. The empty list of "other" adds nothing, and a Map, unlike a plain object, finds no
 * inherited names such as "constructor".
 */
const KIND_BY_EXTENSION = new Map(
  (Object.keys(KIND_EXTENSIONS) as FileKind[]).flatMap((kind) =>
    Array.from(KIND_EXTENSIONS[kind].matchAll(/\w+/g), ([extension]): [string, FileKind] => [
      extension,
      kind,
    ]),
  ),
);

/** In this order: an e-book's type names a zip archive, too. */
const KIND_BY_MIME: [mime: RegExp, kind: FileKind][] = [
  [/^application\/pdf$/, 'pdf'],
  [/^image\//, 'image'],
  [/^audio\//, 'audio'],
  [/^video\//, 'video'],
  [/^font\//, 'font'],
  [/^model\//, 'model3d'],
  [/spreadsheet|excel|csv/, 'spreadsheet'],
  [/presentation|powerpoint/, 'presentation'],
  [/wordprocessing|msword|opendocument\.text|rtf|epub/, 'document'],
  [/zip|tar|gzip|x-7z|rar|compressed/, 'archive'],
  [/json|xml|yaml/, 'data'],
  [/^text\//, 'text'],
];

/** In lower case and without its full stop; empty when the name has none. */
export const extensionOf = (name: string): string => /\.([a-z0-9]+)$/i.exec(name)?.[1]?.toLowerCase() ?? '';

/**
 * The name decides first, because types can mislead: "index.ts" sent as video/mp2t is code. Only
 * an absent or unlisted extension leads to the MIME type, and "other" is the last resort.
 */
export function fileKindOf(name: string, mime?: string | null): FileKind {
  const byName = KIND_BY_EXTENSION.get(extensionOf(name));
  if (byName) return byName;
  // Parameters after the semicolon are cut off, as some patterns match to the end:
  // "application/pdf; x=1" would otherwise miss the one for PDF.
  const type = (mime ?? '').toLowerCase().split(';', 1)[0]?.trim() ?? '';
  // The first match wins, so "text/csv" becomes a spreadsheet and "text/xml" data before the
  // general text pattern is reached.
  return KIND_BY_MIME.find(([pattern]) => pattern.test(type))?.[1] ?? 'other';
}

/** A server may know kinds that the app doesn't. */
export const knownKind = (kind?: string | null): FileKind =>
  kind && Object.hasOwn(KIND_LABELS, kind) ? (kind as FileKind) : 'other';

/**
 * Going through `knownKind` means that null, an unknown kind or an inherited name such as
 * "toString" reads as "File" and never as undefined.
 */
export const fileKindLabel = (kind?: string | null): string => KIND_LABELS[knownKind(kind)];
