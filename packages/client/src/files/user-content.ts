/*
 * Splits a message into what was written and what was attached. Content may be one value or a
 * list; each part that can hold writing is parsed into text and attachments. The texts are joined
 * line by line, and of files with the same id the first is kept.
 */
import { isPlainRecord } from '@ruvo/protocol/values/json-record';
import { contentText } from '../transcript/tool-calls';
import { type AttachmentRef, parseAttachments } from './attachments';
import { type FileKind, fileKindOf } from './file-kinds';

interface SentFile {
  id: string;
  name: string;
  kind: FileKind;
  summary?: string;
}

/** What a person wrote and attached, out of a message's parts. */
export function userContent(content: unknown): { text: string; files: SentFile[] } {
  const parts = [content]
    .flat()
    .filter(isWritten)
    .map((part) => parseAttachments(contentText(part)));
  const text = parts.map((part) => part.text).filter(Boolean);
  const files = new Map<string, AttachmentRef>();
  for (const file of parts.flatMap((part) => part.files)) if (!files.has(file.id)) files.set(file.id, file);
  return { text: text.join('\n').trim(), files: Array.from(files.values(), sentFile) };
}

/**
 * Whatever isn't a record passes, so that bare strings count. A record of another type still
 * counts if it has a `text`.
 */
const isWritten = (part: unknown) =>
  !isPlainRecord(part) || part.type === undefined || part.type === 'text' || part.text !== undefined;

/**
 * The kind follows from the name alone, and an empty summary is left out altogether.
 */
const sentFile = ({ id, name, summary }: AttachmentRef): SentFile => ({
  id,
  name,
  kind: fileKindOf(name),
  ...(summary && { summary }),
});
