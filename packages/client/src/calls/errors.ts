// How a call to a server fails, and what the error codes mean to those who react to them.

import { isRecord, isText, type JsonRecord, listOf, recordOf } from '@ruvo/protocol/values/json-record';

export const HISTORY_REDIRECTED = 'history_redirected';
export const INSTANCE_UNAVAILABLE = 'instance_unavailable';
export const HOLD_DEFAULT_MS = 15_000;
export const HOLD_MAX_MS = 60_000;
export const CLIENT_UPDATE_REQUIRED = 'client_update_required';
export const CLIENT_UPDATE_MESSAGE = 'Please update Ruvo AI to sign in.';

interface ErrorExtras {
  retryAfterMs?: number;
  body?: object;
  details?: JsonRecord;
  fromInstance?: boolean;
}

/**
 * A server answered, and refused. Lost connections and aborts are not this error: they arrive as the platform's own.
 */
export class OstrelApiError extends Error {
  override readonly name = 'OstrelApiError';
  /** What the server asked us to wait. */
  readonly retryAfterMs?: number;
  /** The parsed answer, when it was an object or a list. */
  readonly body?: object;
  details?: JsonRecord;
  /** The user's own instance refused, and not the account service. */
  readonly fromInstance?: boolean;

  constructor(
    readonly status: number,
    readonly code: string,
    message: string,
    extras: ErrorExtras = {},
  ) {
    super(message);
    Object.assign(this, extras);
  }
}

/** An accepted chat stream stayed silent for too long. */
export class StreamStalledError extends Error {
  override readonly name = 'StreamStalledError';
  readonly code = 'stream_stalled';

  constructor() {
    super('The connection went quiet.');
  }
}

/** The error of an answer that was no success. Never fails: an unreadable body leaves the defaults. */
export async function toError(response: Response, fromInstance = false): Promise<OstrelApiError> {
  // A page is no word of the server: a network or a firewall lets nobody through.
  const isPage = response.headers.get('content-type')?.includes('html');
  if (isPage && [401, 403].includes(response.status)) return nonsense();
  const body = await jsonBody(response);
  const { code, message, details } = readBody(body);
  return new OstrelApiError(
    response.status,
    code ?? `http_${response.status}`,
    message ?? (response.statusText || 'Request failed'),
    { retryAfterMs: parseRetryAfter(response.headers.get('retry-after')), body, details, fromInstance },
  );
}

async function jsonBody(response: Response): Promise<object | undefined> {
  try {
    const body: unknown = await response.json();
    return isRecord(body) ? body : undefined;
  } catch {
    return undefined;
  }
}

function readBody(body: unknown): { code?: string; message?: string; details?: JsonRecord } {
  const { error, message } = recordOf(body);
  if (typeof error === 'string') return { message: error };
  if (!isRecord(error)) return isText(message) ? { message } : {};
  return {
    ...(error.code != null && { code: String(error.code) }),
    ...(error.message != null && { message: String(error.message) }),
    ...(isRecord(error.details) && { details: error.details }),
  };
}

/** Reads seconds or an HTTP date; gives milliseconds from now. */
export function parseRetryAfter(header: string | null | undefined, now = Date.now()): number | undefined {
  const text = header?.trim();
  if (!text) return undefined;
  const seconds = Number(text);
  const ms = Number.isNaN(seconds) ? Date.parse(text) - now : seconds * 1000;
  return Number.isNaN(ms) ? undefined : Math.max(0, ms);
}

const hasCode = (error: unknown, code: string): error is OstrelApiError =>
  error instanceof OstrelApiError && error.code === code;

/** What nobody can read is no answer: perhaps something between has given it in the server's place. */
export const nonsense = () => new OstrelApiError(502, 'http_502', 'Something went wrong.');

/** A refusal with one of these statuses. */
export const isRefusal = (error: unknown, ...statuses: number[]): error is OstrelApiError =>
  error instanceof OstrelApiError && statuses.includes(error.status);

/** The server has no such thing any more. */
export const isNotFound = (error: unknown): boolean => isRefusal(error, 404) && error.code === 'not_found';

/** How the platforms word it when a connection failed or was lost; the last is a late part of the app that didn't come. */
const LOST =
  /network request failed|failed to fetch|load failed|network error|internet connection appears|offline|timed out|timeout|econnrefused|econnreset|enotfound|fetch failed|connection lost|connection was lost|unable to resolve host|software caused connection abort|loading module \S+ failed/i;

/** False for errors that the server sent, and for requests that the app stopped itself. */
export function isNetworkError(error: unknown): boolean {
  if (error instanceof OstrelApiError || recordOf(error).name === 'AbortError') return false;
  if (error instanceof TypeError) return true;
  const message = typeof error === 'string' ? error : recordOf(error).message;
  return typeof message === 'string' && LOST.test(message);
}

/** The user's instance starts, waits for a place, or sleeps. */
export const isWaking = (error: unknown): boolean =>
  hasCode(error, INSTANCE_UNAVAILABLE) || hasCode(error, 'instance_asleep');

/** A failure that passes by itself. */
export const transient = (error: unknown): boolean =>
  isNetworkError(error) ||
  isRefusal(error, 408, 425, 429) ||
  isWaking(error) ||
  (error instanceof OstrelApiError && error.status >= 500);

/**
 * The server itself has understood and said no, so nothing was done. After any other failure nobody knows whether it was.
 */
export function isRefused(error: unknown): error is OstrelApiError {
  if (!(error instanceof OstrelApiError)) return false;
  if (error.status >= 500) return isWaking(error) || error.code === 'asleep';
  return error.status !== 408 && error.status !== 425;
}

/** Nothing was done, but only because the server has too much to do, or wakes up: it takes the same later. */
export const isBusy = (error: unknown): boolean => isRefused(error) && transient(error);

/** Nobody knows whether anything was done. */
export const isUnclear = (error: unknown): boolean => transient(error) && !isRefused(error);

/** The user's instance is queued and will take the request once it has started. */
export const isInstanceUnavailable = (error: unknown) =>
  hasCode(error, INSTANCE_UNAVAILABLE) && error.status === 429;

/** The server demands a newer app. */
export const isClientUpdateRequired = (error: unknown) =>
  hasCode(error, CLIENT_UPDATE_REQUIRED) || isRefusal(error, 426);

export const isClientUpdateMessage = (text: unknown) =>
  typeof text === 'string' && text.startsWith(CLIENT_UPDATE_MESSAGE);

/** The message had arrived before: its sender counts it as delivered. */
export const isDuplicateMessage = (error: unknown) => hasCode(error, 'duplicate_message');

/** The fields that a validation error complains about. */
export function invalidFields(error: unknown): string[] {
  if (!hasCode(error, 'invalid')) return [];
  const paths = listOf(error.details?.fields)
    .map((field) => recordOf(field).path)
    .filter(isText);
  return [...new Set(paths.length > 0 ? paths : fieldsNamedIn(error.message))];
}

/** A message of the form "email: complaint; profile.name: complaint". */
const fieldsNamedIn = (message: string) =>
  Array.from(message.matchAll(/(?:^|;\s*)([A-Za-z_][\w.]*): /g), ([, name = '']) => name);
