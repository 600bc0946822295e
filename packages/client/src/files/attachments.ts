// Reads the files of a stored user message: the server appends them to its text as a block.

import { OSTREL_FILE_SCHEME, ostrelFileId } from '@ruvo/protocol/files/stored-file-link';
import { unmarkedName } from '@ruvo/protocol/files/unmarked-name';

export interface AttachmentRef {
  id: string;
  name: string;
  summary: string;
  /** The file on the assistant's machine. */
  path: string;
}

/** The lines that stand for pictures handed to the model directly, each with its break. */
export const NATIVE_IMAGE_RE = /^[ \t]*\[Image attached(?: at)?: (?:\/|https?:\/\/).*\][ \t]*\r?(?:\n|$)/gm;
const BLOCK = /^<attachments>[ \t]*\r?\n((?:[ \t]*-[^\n]*\n)*)[ \t]*<\/attachments>/m;

/** What the person typed, and the files that came with it. */
export function parseAttachments(message: string): { text: string; files: AttachmentRef[] } {
  const text = withoutImageLines(message);
  const block = text.includes('<attachments>') ? BLOCK.exec(text) : null;
  if (!block) return { text, files: [] };
  const files = new Map<string, AttachmentRef>();
  for (const line of (block[1] ?? '').split('\n')) {
    const file = attachmentOf(line.trim().replace(/^-\s?/, ''));
    if (file && !files.has(file.id)) files.set(file.id, file);
  }
  return { text: text.slice(0, block.index).trimEnd(), files: [...files.values()] };
}

/** Removes those lines, and leaves one empty line between what stood above and below them. */
function withoutImageLines(text: string): string {
  if (!text.includes('[Image attached')) return text;
  const pieces = text.split(NATIVE_IMAGE_RE);
  if (pieces.length === 1) return text;
  const [above = '', ...below] = pieces.map((piece) => piece.trimEnd());
  const withoutBlankStart = (piece: string) => piece.replace(/^\s*\n/, '');
  return [above, ...below.map(withoutBlankStart)].filter(Boolean).join('\n\n');
}

/** Reads "name | summary | path | link" from the right, because only the name may hold a separator. */
function attachmentOf(line: string): AttachmentRef | null {
  const fields = line.split(' | ');
  const field = (fromEnd: number) => (fields.length > fromEnd ? fields.at(-fromEnd)?.trim() : '') ?? '';
  const link = fields.at(-1)?.trim();
  const id = ostrelFileId(link);
  if (!id || link !== OSTREL_FILE_SCHEME + id) return null;
  const name = fields
    .slice(0, Math.max(1, fields.length - 3))
    .join(' | ')
    .trim();
  const path = field(2);
  return { id, name: unmarkedName(name || path.split('/').at(-1) || id), summary: field(3), path };
}
