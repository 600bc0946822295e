/** How chat text, markdown and tool results link to a stored file: this scheme and the file's id. */
export const OSTREL_FILE_SCHEME = 'ostrel-file:';

export const FILE_ID_RE = /^f_[a-z2-7]{20}$/;

/** The id of the stored file that a link names, whatever its query or fragment adds. */
export function ostrelFileId(href: unknown): string | null {
  if (typeof href !== 'string' || !href.startsWith(OSTREL_FILE_SCHEME)) return null;
  const id = href.slice(OSTREL_FILE_SCHEME.length).split(/[?#]/, 1)[0] ?? '';
  return FILE_ID_RE.test(id) ? id : null;
}

/** Every stored file that a text links to, once. */
export const ostrelFileIds = (text: string): string[] => [
  ...new Set(Array.from(text.matchAll(/ostrel-file:(f_[a-z2-7]{20})(?![a-z2-7])/g), ([, id = '']) => id)),
];
