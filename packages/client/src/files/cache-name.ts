import { cutText } from '@ruvo/protocol/values/cut-text';

const MAX_LENGTH = 120;
/** What file systems take. Most scripts need two or three bytes for a letter. */
const MAX_BYTES = 255;

/** A file's name as this device can keep it: never a path, never hidden, never the folder itself. */
export function cacheName(name: string): string {
  const safe = name
    .replace(/[/\\\0:]/g, '_')
    .replace(/^[\s.]+/, '')
    .trimEnd();
  let kept = cutText(safe, MAX_LENGTH);
  while (new TextEncoder().encode(kept).length > MAX_BYTES) kept = cutText(kept, kept.length - 1);
  return kept || 'file';
}
