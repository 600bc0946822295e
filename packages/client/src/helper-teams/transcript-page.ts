/*
 * Reads a page of a transcript from an answer of any shape. Each optional member has a check in
 * `CHECKS`, and one that fails is dropped without an error, so the rest of the page can still be
 * shown.
 */
import { isPlainRecord, isText, type JsonRecord, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { type MemberStatus, SWARM_MEMBER_STATUSES, wordIn } from './words';

/** Some of what a helper wrote and did. */
export interface TranscriptPage {
  messages: JsonRecord[];
  session_id?: string;
  /** Asks for what comes after this page. */
  cursor?: string | null;
  source?: 'gateway' | 'remote' | 'store';
  live_text?: string | null;
  live_gen?: number | null;
  live_end?: number | null;
  status?: MemberStatus;
  truncated?: boolean;
}

const SOURCES = ['gateway', 'remote', 'store'] as const;

const isTextOrNull = (value: unknown) => value === null || typeof value === 'string';
/**
 * A place is a whole number from 0 up to the largest safe integer.
 */
const isPlaceOrNull = (value: unknown) =>
  value === null || (Number.isSafeInteger(value) && (value as number) >= 0);

/** Members that are not what they should be are left out. */
const CHECKS: Record<Exclude<keyof TranscriptPage, 'messages'>, (value: unknown) => boolean> = {
  session_id: isText,
  cursor: isTextOrNull,
  source: (value) => wordIn(SOURCES, value) !== undefined,
  live_text: isTextOrNull,
  live_gen: isPlaceOrNull,
  live_end: isPlaceOrNull,
  status: (value) => wordIn(SWARM_MEMBER_STATUSES, value) !== undefined,
  truncated: (value) => typeof value === 'boolean',
};

export function readTranscript(answer: unknown): TranscriptPage {
  // A bare array is taken as the messages, with no cursor to go on from.
  if (Array.isArray(answer)) return { messages: answer };
  const { messages, data, cursor, ...others } = recordOf(answer);
  // A numeric cursor becomes text, 42 giving '42', because the check lets only text or null
  // through.
  const fields: JsonRecord = { ...others, cursor: Number.isFinite(cursor) ? String(cursor) : cursor };
  // The names come from `CHECKS`, so a member of the answer that has no check there doesn't get
  // through.
  const checked = Object.entries(CHECKS).filter(([name, isRight]) => isRight(fields[name]));
  return {
    messages: listOf(Array.isArray(messages) ? messages : data).filter(isPlainRecord),
    ...Object.fromEntries(checked.map(([name]) => [name, fields[name]])),
  };
}
