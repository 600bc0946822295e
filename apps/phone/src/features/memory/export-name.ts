import type { ExportFormat } from '@ruvo/protocol/memory/memory-records';

const NAMED = /filename\*?=(?:UTF-8'')?"?([^";]+)/i;

/** The file's name as the server gives it in the answer's "content-disposition", or one of ours. */
export function exportFileName(disposition: string | null, format: ExportFormat, now = Date.now()): string {
  const given = disposition && NAMED.exec(disposition)?.[1];
  if (!given) return `ruvo-memory-${new Date(now).toISOString().slice(0, 10)}.${format}`;
  try {
    return decodeURIComponent(given);
  } catch {
    return given;
  }
}
