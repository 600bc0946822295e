// How the assistant's replies name files on its machine: a line "MEDIA:" with a path becomes a link of its own.

export const MEDIA_SCHEME = 'ostrel-media:';

/** The absolute path that a media link names. */
export function mediaPathOf(href: string | null | undefined): string | null {
  if (!href?.startsWith(MEDIA_SCHEME)) return null;
  try {
    const path = decodeURIComponent(href.slice(MEDIA_SCHEME.length));
    return path.startsWith('/') ? path : null;
  } catch {
    return null;
  }
}

/** The assistant's words as the markdown reader takes them. */
export const replySource = (text: string, streaming: boolean) =>
  mediaToLinks(streaming ? hideIncompleteLink(text) : text, streaming);

const INCOMPLETE_LINK = /(?<!\\)!?\[(?:[^\]\\\n]|\\(?:.|$)){0,200}(?:\](?:\([^)\s]{0,300})?)?$/;
/** The longest end of a text that the pattern matches. */
const INCOMPLETE_MAX = '![]('.length + 200 + 300;

/** No link begins in a formula: "$[0, 1)$". */
const FORMULA = /\$[^$\n]+\$|\\\([^\n]*?\\\)/g;

/** Cuts off a link or picture that is still being written. */
export function hideIncompleteLink(text: string): string {
  const from = Math.max(0, text.length - INCOMPLETE_MAX);
  const end = text.slice(from).replace(FORMULA, (formula) => ' '.repeat(formula.length));
  const at = end.search(INCOMPLETE_LINK);
  return at < 0 ? text : text.slice(0, from + at);
}

/** A line that names a file. The path is captured without the blanks after it. */
export const MEDIA_RE = /^[ \t]*MEDIA:[ \t]*(\/(?:[^\n]*\S)?)[^\S\n]*$/gm;

/** Puts each media path into a paragraph of its own. While streaming, the last line may still grow and stays. */
export function mediaToLinks(text: string, streaming = false): string {
  if (!text.includes('MEDIA:')) return text;
  const end = streaming ? text.lastIndexOf('\n') + 1 : text.length;
  const links = text.slice(0, end).replace(MEDIA_RE, (_line, path: string) => `\n${mediaLink(path)}\n`);
  return links + text.slice(end);
}

/** The paths that a text's media lines name, each once. */
export const mediaPaths = (text: string): string[] => [
  ...new Set(Array.from(text.matchAll(MEDIA_RE), ([, path = '']) => path)),
];

function mediaLink(path: string) {
  const name = path.split('/').at(-1) || 'file';
  // Half a character can't be encoded.
  const whole = path.replace(/\p{Cs}/gu, '\uFFFD');
  const target = encodeURIComponent(whole).replaceAll('(', '%28').replaceAll(')', '%29');
  return `[${name.replace(/[[\]\\]/g, '')}](${MEDIA_SCHEME}${target})`;
}
