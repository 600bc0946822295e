// Reads a stored message of the user as they should see it.

import { type AttachmentRef, parseAttachments } from '../files/attachments';
import { continuedFrom, stripRecoveryNote } from './markers';
import { contentText } from './tool-calls';
import type { ContextMark, Turn, TurnAttachment } from './turns';

/** The text, and the files that the server appended to it. */
export const userParts = (content: unknown): { text: string; files: AttachmentRef[] } =>
  parseAttachments(contentText(content));

export interface UserMessage {
  text: string;
  attachments: TurnAttachment[];
  /** Set when the message continues an earlier chat. */
  contextBefore?: ContextMark;
}

export function readMessage(content: unknown): UserMessage {
  const { text, files } = userParts(content);
  const plain = stripRecoveryNote(text);
  const continued = continuedFrom(plain);
  return {
    text: continued ? stripRecoveryNote(continued.text) : plain,
    attachments: files.map(({ id, name, summary }) => ({ id, name, summary })),
    ...(continued && { contextBefore: { summary: continued.summary || null, continued: true } }),
  };
}

type Said = Pick<Turn, 'text' | 'attachments'>;

/** Whether both say the same, with the same files. */
export function isSameMessage(a: Said, b: Said): boolean {
  const files = ({ attachments = [] }: Said) => attachments.map(({ id }) => id).join();
  return a.text.trim() === b.text.trim() && files(a) === files(b);
}

/** Whether both were written on devices that are known, and not on the same one. */
export const isElsewhere = (device?: string, other?: string): boolean =>
  device !== undefined && other !== undefined && device !== other;

/** The fields that a turn has only when its message gives them. */
export const messageFields = (
  { attachments, contextBefore }: UserMessage,
  device: unknown,
): Pick<Turn, 'attachments' | 'contextBefore' | 'fromDevice'> => ({
  ...(attachments.length > 0 && { attachments }),
  ...(contextBefore && { contextBefore }),
  ...(typeof device === 'string' && device !== '' && { fromDevice: device }),
});
