// What a tool call returned, in whatever shape the server reports it, read into one record.

import { ostrelFileId } from '@ruvo/protocol/files/stored-file-link';
import {
  isPlainRecord,
  isRecord,
  isText,
  type JsonRecord,
  listOf,
  parseJson,
  printed,
  recordOf,
} from '@ruvo/protocol/values/json-record';
import { argText, firstText } from './arg-text';
import { settleCall } from './step-index';
import type { MessageRow, ToolProgress, ToolStep } from './turns';

export interface ToolResult {
  /** The parsed text, when it was JSON. */
  json?: JsonRecord | unknown[];
  /** The text, when it was no JSON or more than JSON. */
  text?: string;
  ok?: boolean;
  /** Web addresses and "data:" addresses. */
  images?: string[];
  /** The screenshot on the assistant's machine. */
  screenshotPath?: string;
  /** The screenshot as a stored file's id. */
  screenshotFile?: string;
  partial?: PartialOutput;
}

/** The history has only part of the output; the whole can be fetched. */
export interface PartialOutput {
  sessionId: string;
  messageId: string;
  bytes: number;
  /** Which of a batch's calls it is for: they share the output. */
  call?: { index: number; count: number };
}

export interface TerminalOutput {
  stdout: string;
  stderr: string;
  exitCode: number | null;
  durationMs?: number;
  cwd?: string;
}

export interface SearchHit {
  title: string;
  url: string;
  snippet?: string;
}

export function parseToolResult(raw: unknown): ToolResult {
  const images: string[] = [];
  const text = unwrapUntrusted(readParts(unwrapEnvelope(raw), images));
  const { json, whole } = readJson(text);
  const result = json
    ? jsonResult(json, images)
    : { ...(images.length > 0 && { images: [...new Set(images)] }) };
  return text === '' || whole ? result : { ...result, text };
}

/** The text of the parts; the pictures among them go into `images`. */
function readParts(content: unknown, images: string[]): string {
  if (typeof content === 'string') return content.trim() === '' ? '' : content;
  const texts: string[] = [];
  for (const part of Array.isArray(content) ? content : [content]) readPart(part, texts, images);
  return texts.filter((text) => text.trim() !== '').join('\n\n');
}

/** Reads a result that is JSON; `images` arrived beside it. */
export function jsonResult(json: JsonRecord | unknown[], images: string[] = []): ToolResult {
  collectImages(json, images);
  return {
    json,
    ...(isPlainRecord(json) && factsOf(json)),
    ...(images.length > 0 && { images: [...new Set(images)] }),
  };
}

/** Some results come in an envelope that holds text and pictures beside a summary. */
export function unwrapEnvelope(raw: unknown): unknown {
  const envelope = typeof raw === 'string' && raw.startsWith('{"_multimodal"') ? parseJson(raw) : raw;
  if (!isPlainRecord(envelope) || envelope._multimodal !== true) return raw;
  if (Array.isArray(envelope.content)) return envelope.content;
  return typeof envelope.text_summary === 'string' ? envelope.text_summary : '';
}

function readPart(part: unknown, texts: string[], images: string[]): void {
  if (typeof part === 'string') {
    texts.push(part);
    return;
  }
  if (!isPlainRecord(part)) return;
  const image = imageOf(part);
  if (image) images.push(image);
  else if (image === undefined && typeof part.text === 'string') texts.push(part.text);
}

/** The address of an image part; null when the part names none, undefined when it is no image part. */
function imageOf({ type, image_url, source }: JsonRecord): string | null | undefined {
  if (type === 'image_url') return argText(isRecord(image_url) ? image_url.url : image_url) ?? null;
  if (type !== 'image' || !isRecord(source)) return undefined;
  if (source.type === 'base64' && typeof source.data === 'string') {
    return dataAddress(argText(source.media_type) ?? 'image/png', source.data);
  }
  return isText(source.url) ? source.url : null;
}

const dataAddress = (mime: string, data: string) => `data:${mime};base64,${data}`;

const WRAPPER = 'untrusted_tool_result';
const WRAPPER_END = `</${WRAPPER}>`;

/**
 * Web pages and other foreign text arrive in a wrapper that warns the model not to obey them. People need neither
 * wrapper nor warning.
 */
export function unwrapUntrusted(text: string): string {
  const wrapped = text.trim();
  const opening = wrapped.startsWith(`<${WRAPPER}`) ? /^<\w+(?:\s[^>]*)?>/.exec(wrapped) : null;
  const end = wrapped.length - WRAPPER_END.length;
  if (!opening || wrapped.indexOf(WRAPPER_END) !== end) return text;
  const content = wrapped.slice(opening[0].length, end);
  const start = content.search(/[{[]/);
  const payload = start === -1 ? '' : content.slice(start).trim();
  if (payload && parseJson(payload) !== undefined) return payload;
  const note = content.search(/only the user/i);
  const lineEnd = note === -1 ? -1 : content.indexOf('\n', note);
  return content.slice(lineEnd + 1).trim();
}

/** `whole` is false when only the first line was JSON. */
function readJson(text: string): { json?: JsonRecord | unknown[]; whole: boolean } {
  const trimmed = text.trimStart();
  if (!trimmed.startsWith('{') && !trimmed.startsWith('[')) return { whole: false };
  const json = parseJson(trimmed);
  if (isRecord(json)) return { json, whole: true };
  const lineEnd = trimmed.startsWith('{') ? trimmed.indexOf('\n') : -1;
  const first = lineEnd === -1 ? undefined : parseJson(trimmed.slice(0, lineEnd));
  return isRecord(first) ? { json: first, whole: false } : { whole: false };
}

function factsOf(json: JsonRecord): Pick<ToolResult, 'ok' | 'screenshotPath' | 'screenshotFile'> {
  const ok = okOf(json);
  const screenshotPath = argText(json.screenshot_path);
  const screenshotFile =
    ostrelFileId(json.screenshot_file) ?? ostrelFileId(recordOf(json.result).screenshot_file);
  return {
    ...(ok !== undefined && { ok }),
    ...(screenshotPath && { screenshotPath }),
    ...(screenshotFile && { screenshotFile }),
  };
}

function okOf({ ok, success, error }: JsonRecord): boolean | undefined {
  if (typeof ok === 'boolean') return ok;
  if (typeof success === 'boolean') return success;
  return error ? false : undefined;
}

const IMAGE_KEYS = ['screenshot', 'screenshot_url', 'image', 'image_url'];

/** Adds the image addresses found inside a JSON value, not too deep and not too far down long lists. */
export function collectImages(value: unknown, images: string[], depth = 0): void {
  if (depth > 4 || !isRecord(value)) return;
  if (Array.isArray(value)) {
    for (const entry of value.slice(0, 20)) collectImages(entry, images, depth + 1);
    return;
  }
  if (typeof value.data === 'string' && value.data.length > 100) {
    const mime = firstText(value, 'mime', 'mime_type', 'media_type');
    if (mime?.startsWith('image/')) images.push(dataAddress(mime, value.data));
  }
  for (const key of IMAGE_KEYS) {
    const address = value[key];
    if (typeof address === 'string' && /^(?:data:image\/|https:\/\/)/.test(address)) images.push(address);
  }
  for (const key in value) {
    const member = value[key];
    if (key !== 'data' && isRecord(member)) collectImages(member, images, depth + 1);
  }
}

export function partialOf({ id, session_id, ruvo_output }: MessageRow): PartialOutput | null {
  const { truncated, bytes } = recordOf(ruvo_output);
  if (truncated !== true || id == null || !isText(session_id)) return null;
  return { sessionId: session_id, messageId: String(id), bytes: typeof bytes === 'number' ? bytes : 0 };
}

export function isCancelledResult({ json, text }: ToolResult): boolean {
  if (!isPlainRecord(json)) return /^\s*\[Tool execution cancelled/i.test(text ?? '');
  const { status, error } = json;
  return (
    (typeof status === 'string' && status.toLowerCase() === 'cancelled') ||
    (typeof error === 'string' && /^\s*Tool execution cancelled/i.test(error))
  );
}

export function terminalOutput(result?: ToolResult | null): TerminalOutput | null {
  if (!result) return null;
  const json = recordOf(result.json);
  const record = isRecord(json.result) ? json.result : json;
  if (!('stdout' in record || 'output' in record || 'exit_code' in record)) {
    return result.text ? { stdout: result.text, stderr: '', exitCode: null } : null;
  }
  const { stdout, output, stderr, exit_code, returncode, duration_ms } = record;
  const cwd = argText(record.cwd);
  return {
    stdout: printed(stdout ?? output),
    stderr: printed(stderr),
    exitCode: [exit_code, returncode].find((code) => typeof code === 'number') ?? null,
    ...(typeof duration_ms === 'number' && { durationMs: duration_ms }),
    ...(cwd && { cwd }),
  };
}

export function searchResults(result?: ToolResult | null): SearchHit[] {
  const { results, data } = isPlainRecord(result?.json) ? result.json : {};
  const hits = [results, recordOf(data).web, data].find(Array.isArray);
  return listOf(hits)
    .filter(isRecord)
    .map(searchHit)
    .filter(({ url }) => url !== '')
    .slice(0, 8);
}

function searchHit(entry: JsonRecord): SearchHit {
  const snippet = firstText(entry, 'description', 'snippet', 'content');
  return {
    title: firstText(entry, 'title', 'url') ?? '',
    url: firstText(entry, 'url', 'link') ?? '',
    ...(snippet && { snippet }),
  };
}

export function toolProgressOf(payload: unknown): { callId: string; progress: ToolProgress } | null {
  const { tool_call_id, delta, percent, message } = recordOf(payload);
  // An event with a text delta is not about progress: some servers send reasoning this way.
  if (!isText(tool_call_id) || typeof delta === 'string') return null;
  const progress = {
    percent: Number.isFinite(percent) ? Math.round(Math.min(100, Math.max(0, Number(percent)))) : null,
    message: (typeof message === 'string' && message.trim()) || null,
  };
  return progress.percent === null && progress.message === null ? null : { callId: tool_call_id, progress };
}

/** The steps with the reported progress; null when that is no news to any running step. */
export function applyToolProgress(steps: ToolStep[], payload: unknown): ToolStep[] | null {
  const report = toolProgressOf(payload);
  if (!report) return null;
  return settleCall(steps, report.callId, (step) => {
    const { percent = null, message = null } = step.progress ?? {};
    const progress = {
      percent: report.progress.percent ?? percent,
      message: report.progress.message ?? message,
    };
    const same = progress.percent === percent && progress.message === message;
    return same ? step : { ...step, progress };
  });
}
