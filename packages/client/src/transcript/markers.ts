// The server writes more into a chat's messages than people said: prompts of its own, notes, summaries,
// notices. Here they are recognized by their exact texts, to be hidden, turned into a mark or taken off.

import { cutText } from '@ruvo/protocol/values/cut-text';
import { recordOf, textOf } from '@ruvo/protocol/values/json-record';
import { oneLine } from '@ruvo/protocol/values/one-line';
import type { MessageRow, RunOutcome, TurnNotice } from './turns';

export const COMPACTION_KIND = 'compaction';
export const STEER_KIND = 'steer';

// Messages that reached the model out of band

const OUT_OF_BAND = 'OUT-OF-BAND USER MESSAGE';

export const isOutOfBand = (text: unknown) => /^\s*\[OUT-OF-BAND USER MESSAGE\b/.test(textOf(text));

/** Takes off the marks around a message that was handed over while a run went on. */
export function stripProtocolMarkers(text: string): string {
  if (!text.includes(OUT_OF_BAND)) return text;
  return text
    .replace(/\[\/?OUT-OF-BAND USER MESSAGE\b[^\]\n]*\]?/g, '')
    .replace(/\n{3,}/g, '\n\n')
    .trim();
}

// Prompts that the server writes in a person's place

const RESUME_PROMPT = '[RUVO RESUME]';
const INTERNAL_PROMPTS = [
  '[ASYNC DELEGATION BATCH COMPLETE',
  '[IMPORTANT: You are running as a scheduled cron job',
  RESUME_PROMPT,
  '[RUVO BACKGROUND]',
  '[RUVO WAKE]',
  'The background subagents you started have finished; their results are in the message above.',
];

/**
 * Takes off a leading note of the server. The note ends at the first "]" that an empty line follows. A recalled
 * memory looks the same but belongs to the message, and stays.
 */
export function stripRecoveryNote(text: string): string {
  if (!/^\s*\[System note:(?!\s*The following is recalled memory)/.test(text)) return text;
  const blank = /\s*/y;
  for (let end = text.indexOf(']'); end !== -1; end = text.indexOf(']', blank.lastIndex)) {
    blank.lastIndex = end + 1;
    const gap = blank.exec(text)?.[0] ?? '';
    if (gap.indexOf('\n') !== gap.lastIndexOf('\n')) return text.slice(blank.lastIndex);
  }
  return text;
}

const promptText = (text: unknown) => stripRecoveryNote(textOf(text)).trimStart();

export function isInternalPrompt(text: unknown): boolean {
  const prompt = promptText(text);
  return INTERNAL_PROMPTS.some((start) => prompt.startsWith(start));
}

/** The run goes on with what somebody asked for, or the server has thought of it. */
export const isOwnPrompt = (text: unknown) => isInternalPrompt(text) && !isResumePrompt(text);

export const isResumePrompt = (text: unknown) => promptText(text).startsWith(RESUME_PROMPT);

// Summaries of what no longer fits the model

const SUMMARY_START = String.raw`\[CONTEXT COMPACTION\b|\[CONTEXT SUMMARY\]|\[PRIOR CONTEXT\b`;
const SUMMARY = new RegExp(String.raw`^\s*(?:${SUMMARY_START})`);
const COMPACTION = new RegExp(
  String.raw`^\s*(?:${SUMMARY_START}|Continue from the compressed conversation context above)`,
);
const PRIOR_CONTEXT = /^\s*\[PRIOR CONTEXT\b[^\]\n]*\]\s*/;
const SUMMARY_END = /\n?---\s*END OF CONTEXT SUMMARY[^\n]*\n?/;
const SUMMARY_LEAD = 'avoid repeating it:';

interface CompactionParts {
  summary: string | null;
  /** What stands around the summary. */
  rest: string;
}

export function splitCompaction(value: unknown): CompactionParts | null {
  const text = textOf(value);
  if (!COMPACTION.test(text)) return null;
  const opener = PRIOR_CONTEXT.exec(text);
  if (opener) return splitPriorContext(text.slice(opener[0].length));
  if (/^\s*Continue/.test(text)) return { summary: null, rest: '' };
  if (/^\s*\[PRIOR/.test(text)) return null;
  const { before, after } = cutAtSummaryEnd(text);
  return { summary: summaryIn(before), rest: after.trim() };
}

function splitPriorContext(text: string): CompactionParts {
  const end = priorContextEnd(text);
  if (!end) return { summary: null, rest: text.replace(SUMMARY_END, '').trim() };
  const { before, after } = cutAtSummaryEnd(text.slice(end.to));
  return { summary: summaryIn(before), rest: (text.slice(0, end.from) + after).trim() };
}

/**
 * Finds "[END OF PRIOR CONTEXT", whatever follows, and "]", all on one line. A regular expression would read a line
 * full of such beginnings again and again.
 */
function priorContextEnd(text: string): { from: number; to: number } | null {
  const stop = /[\]\n]/g;
  let from = text.indexOf('[END OF PRIOR CONTEXT');
  while (from !== -1) {
    stop.lastIndex = from;
    const to = stop.exec(text);
    if (!to) return null;
    if (to[0] === ']') return { from, to: stop.lastIndex };
    from = text.indexOf('[END OF PRIOR CONTEXT', stop.lastIndex);
  }
  return null;
}

function cutAtSummaryEnd(text: string): { before: string; after: string } {
  const end = SUMMARY_END.exec(text);
  if (!end) return { before: text, after: '' };
  return { before: text.slice(0, end.index), after: text.slice(end.index + end[0].length) };
}

function summaryIn(region: string): string | null {
  const lead = region.indexOf(SUMMARY_LEAD);
  const summary =
    lead === -1 ? region.replace(/^\s*\[CONTEXT SUMMARY\]:?/, '') : region.slice(lead + SUMMARY_LEAD.length);
  return summary.trim() || null;
}

/** Whether the text holds a summary and nothing else. */
export const isCompactionRow = (text: unknown) =>
  COMPACTION.test(textOf(text)) && !splitCompaction(text)?.rest.trim();

export const compactionSummaryOf = (text: unknown): string | null =>
  SUMMARY.test(textOf(text)) ? (splitCompaction(text)?.summary ?? null) : null;

// Chats that no longer fit the model

export const CONTEXT_FULL = 'context_full';
export const CONTEXT_FULL_COPY =
  'This chat is too long for Ruvo to keep going, even after summarizing it. Continue in a new chat: it starts with a summary of this one, and this chat stays as it is.';
const CONTEXT_FULL_TEXTS = [
  'has grown too large to send to',
  "no longer fits the model's context window",
  'context compression timed out without reducing',
  'automatic shrinking is turned off',
];

export function isContextFull(code: unknown, text?: unknown): boolean {
  if (code === CONTEXT_FULL) return true;
  const said = textOf(text).trim();
  if (said === '' || said === CONTEXT_FULL_COPY) return said !== '';
  const folded = said.toLowerCase();
  const tooLong = 'has grown too long for';
  const at = folded.indexOf(tooLong);
  if (at !== -1 && folded.includes(' to read', at + tooLong.length + 1)) return true;
  return CONTEXT_FULL_TEXTS.some((phrase) => folded.includes(phrase));
}

// Replies that are none

const EMPTY_REPLY = '(empty)';

/** What the server writes as a turn's whole content when it could not finish it. */
export const TURN_NOTICE_COPIES: ReadonlyMap<string, TurnNotice> = new Map([
  [
    'Gateway restarting: this turn was interrupted and will not be run again. Send your message again once Ostrel reconnects.',
    'interrupted',
  ],
  [
    'Gateway shutting down: this turn was interrupted and will not be run again. Send your message again once Ostrel is back.',
    'interrupted',
  ],
  [
    'Ruvo restarted while working on this, so this turn stopped early. Send your message again if it still needs doing.',
    'interrupted',
  ],
  ['Your request was not processed. Send it again if you still want me to carry it out.', 'notRun'],
  [
    'This turn did not complete. Some actions may already have run; verify their effects before resending.',
    'partial',
  ],
  [
    'An automated delivery was interrupted and was not run again. Some actions may already have run; verify their effects.',
    'automation',
  ],
  [
    'No reply: the turn stopped while a tool result was still pending. Send `continue` to let the model summarize.',
    'partial',
  ],
]);

export function isEmptyReply(text: unknown): boolean {
  const reply = textOf(text).trim();
  return reply === '' || reply === EMPTY_REPLY;
}

export const isInterruptStandIn = (text: unknown) => /^\s*Operation interrupted:/.test(textOf(text));

const LONGEST_NOTICE = Math.max(...Array.from(TURN_NOTICE_COPIES.keys(), (copy) => copy.length));

export function replyNotice(text: unknown): TurnNotice | undefined {
  const reply = textOf(text).trim();
  // A lookup reads the whole text, so one that is too long to be a notice is never looked up.
  return reply.length > LONGEST_NOTICE ? undefined : TURN_NOTICE_COPIES.get(reply);
}

export function turnNoticeOf(row: MessageRow): TurnNotice | undefined {
  if (row.role !== 'assistant') return undefined;
  const notice = replyNotice(row.content);
  if (row.display_kind === 'failed_turn') return notice ?? 'notRun';
  return row.display_kind ? undefined : notice;
}

/** What the person sees of a reply; `body` is the event that brought it. */
export function replyText(content: unknown, body?: unknown): string {
  const { interrupted, restarted } = recordOf(body);
  const hidden =
    interrupted === true ||
    restarted === true ||
    isEmptyReply(content) ||
    isInterruptStandIn(content) ||
    replyNotice(content) !== undefined;
  return hidden ? '' : textOf(content);
}

// Why a turn stopped

export type StopReason = { kind: 'user' | 'restart' | 'interrupted' } | { kind: 'text'; text: string };

/** The reasons stand at the end of what a tool printed. */
const REASON_TAIL = 600;

export function stopReasonOf(
  outcome: Pick<RunOutcome, 'state'> | null | undefined,
  toolTexts: string[],
): StopReason | undefined {
  if (outcome?.state === 'cancelled') return { kind: 'user' };
  if (outcome?.state === 'interrupted') return { kind: 'restart' };
  const tails = toolTexts.map((text) => text.slice(-REASON_TAIL)).reverse();
  for (const tail of tails) {
    const reason = /(?:^|["\s])Stopped:\s*([^"\n.]+)/.exec(tail)?.[1];
    if (reason?.trim()) return { kind: 'text', text: cutText(oneLine(reason), 160) };
  }
  const interrupted = /"error"\s*:\s*"Interrupted"|^\s*(?:Error:\s*)?Interrupted\s*$/m;
  return tails.some((tail) => interrupted.test(tail)) ? { kind: 'interrupted' } : undefined;
}

const STOPPED = {
  user: 'Stopped: you stopped it',
  restart: 'Stopped: Ruvo restarted',
  interrupted: 'Stopped: a step was interrupted',
};

export function stoppedLabel(reason?: StopReason | null): string {
  if (!reason) return 'Stopped';
  return reason.kind === 'text' ? `Stopped: ${reason.text}` : STOPPED[reason.kind];
}

/** Some runs are recorded as failed with the model's own final answer as their error. */
export function isFalseFailure(outcome: Pick<RunOutcome, 'state' | 'error'>, text: string): boolean {
  const error = textOf(outcome.error).trim();
  const said = text.trim();
  if (outcome.state !== 'failed' || !error || !said) return false;
  const long = error.length >= 40;
  if (said.endsWith(error)) {
    return long || said.length === error.length || said.at(-error.length - 1) === '\n';
  }
  return long && said.startsWith(error.slice(0, 200));
}

export const endedWithAnswer = (rows: MessageRow[]) =>
  rows.findLast((row) => row.role === 'assistant')?.finish_reason === 'stop';

// A chat that goes on in a new one carries its background in its first message

const CONTINUE_OPEN = '[RUVO CONTINUE]';
const CONTINUE_CLOSE = '[/RUVO CONTINUE]';
const CONTINUE_INTRO =
  'The person continued an earlier chat that grew too long for the model. Background from it, for reference only (respond to the message after this block):';
const TITLE_LINE = 'Earlier chat: ';

export interface ContinueMaterial {
  title?: string | null;
  summary?: string | null;
  /** The person's latest messages there, oldest first. */
  recent?: string[];
  /** The message to answer now. */
  ask: string;
}

export function continueMessage({ title, summary, recent = [], ask }: ContinueMaterial): string {
  const background = summary?.trim() || recentLines(recent);
  if (!background) return ask;
  const heading = title?.trim() ? `${TITLE_LINE}${shorten(title.trim(), 120)}\n` : '';
  return `${CONTINUE_OPEN}\n${CONTINUE_INTRO}\n${heading}${shorten(background, 6000)}\n${CONTINUE_CLOSE}\n\n${ask}`;
}

function recentLines(recent: string[]): string {
  const lines = recent
    .map(oneLine)
    .filter(Boolean)
    .slice(-6)
    .map((text) => `- ${shorten(text, 600)}`);
  return lines.length > 0 ? ['Their last messages there:', ...lines].join('\n') : '';
}

const shorten = (text: string, max: number) =>
  text.length > max ? `${cutText(text, max).trimEnd()}…` : text;

/** Reads what `continueMessage` wrote: the message itself, and the background before it. */
export function continuedFrom(value: unknown): { text: string; summary: string } | null {
  const text = textOf(value).trimStart();
  const close = text.startsWith(CONTINUE_OPEN) ? text.indexOf(CONTINUE_CLOSE) : -1;
  if (close === -1) return null;
  const summary = text
    .slice(CONTINUE_OPEN.length, close)
    .replace(CONTINUE_INTRO, '')
    .replace(/^\s*Earlier chat: [^\n]*/, '')
    .trim();
  return { text: text.slice(close + CONTINUE_CLOSE.length).trim(), summary };
}
