import { isRecord } from '@ruvo/protocol/values/json-record';
import { inOwnDigits } from '#/i18n/digits';
import { ostrel } from '#/state/connection/ostrel';

/** A file with all of the account's data, which takes the server a while to prepare. */
export interface DataExport {
  id: string;
  state: 'preparing' | 'ready' | 'failed';
  /** In bytes. */
  size?: number;
  createdAt: string;
  expiresAt?: string | null;
}

export const dataExportIn = (answer: unknown): DataExport | null =>
  isRecord(answer) && typeof answer.id === 'string' ? (answer as unknown as DataExport) : null;

export const hasExpired = ({ expiresAt }: DataExport) =>
  Date.parse(expiresAt ?? '') <= ostrel.serverTime.now();

const KB = 1024;
const MB = KB * KB;

export const sizeText = (bytes = 0) =>
  inOwnDigits(bytes < MB ? `${Math.max(1, Math.round(bytes / KB))} KB` : `${(bytes / MB).toFixed(1)} MB`);
