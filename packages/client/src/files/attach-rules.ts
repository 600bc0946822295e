// Which files may go with a message, and when the message may go.

import { fill } from '@ruvo/protocol/values/fill';
import { formatBytes } from './format-bytes';

export const MAX_UPLOAD_BYTES = 512 * 1024 * 1024;

/** Programs and installers. */
export const EXECUTABLE_RE = /\.(?:exe|msi|bat|cmd|com|scr|dll|apk|ipa|app|dmg|pkg|jar|vbs|ps1|sh)$/i;

/** Why a file can't be attached. `say` translates. */
export function attachProblem({ name, size }: { name: string; size: number }, say = fill): string | null {
  if (EXECUTABLE_RE.test(name)) return say("Programs and installers can't be attached.", {});
  if (size <= 0) return say('This file is empty.', {});
  if (size <= MAX_UPLOAD_BYTES) return null;
  const sizes = { limit: formatBytes(MAX_UPLOAD_BYTES), size: formatBytes(size) };
  return say('Files can be up to {limit}. This one is {size}.', sizes);
}

export interface UploadItem {
  status: 'uploading' | 'done' | 'error';
  /** Bytes. */
  size: number;
  /** The bytes that have arrived. */
  sent: number;
}

export const canSend = (text: string, items: readonly UploadItem[], blocked = false): boolean =>
  !blocked && items.every(({ status }) => status === 'done') && (items.length > 0 || text.trim() !== '');

/** Whole percent. 100 is for what the server has confirmed. */
export function uploadPct({ status, size, sent }: UploadItem): number {
  if (status === 'done') return 100;
  return size > 0 ? Math.min(99, Math.floor((sent / size) * 100)) : 0;
}

/** Everything is sent, and the server hasn't confirmed it yet. */
export const finishing = ({ status, size, sent }: UploadItem): boolean =>
  status === 'uploading' && size > 0 && sent >= size;
