// Reads server-sent events from a response as its body arrives.

import { readBody } from './read-body';

export interface SseEvent {
  event: string;
  data: string;
  /** Only the event's own: an id is not carried over to later events. */
  id?: string;
}

/**
 * Takes the text of a stream in pieces of any size and hands over each event once the empty line behind it has
 * arrived. A line is read only when it is complete, so that no character is read twice however small the pieces are.
 */
export const createSseParser = (onEvent: (event: SseEvent) => void, onComment?: () => void) =>
  new SseParser(onEvent, onComment);

class SseParser {
  /** The beginning of a line whose end hasn't arrived yet. */
  private unfinished = '';
  private event = 'message';
  private data: string | undefined;
  private id: string | undefined;
  /** Something between has answered in the server's place: its first line tells, and nothing in it counts. */
  private isPage: boolean | undefined;

  constructor(
    private readonly onEvent: (event: SseEvent) => void,
    private readonly onComment = () => {},
  ) {}

  push(text: string): void {
    let start = 0;
    if (this.unfinished) {
      const lineEnd = text.indexOf('\n');
      if (lineEnd < 0) {
        this.unfinished += text;
        return;
      }
      start = lineEnd + 1;
      this.readLines(this.unfinished + text.slice(0, start), 0);
    }
    this.unfinished = text.slice(this.readLines(text, start));
  }

  /** Drops what is pending: an event whose empty line never came is no event. */
  end(): void {
    this.unfinished = '';
    this.isPage = undefined;
    this.forgetEvent();
  }

  /** Reads all complete lines and returns where the unfinished one begins. */
  private readLines(text: string, from: number): number {
    let start = from;
    for (let end = text.indexOf('\n', start); end >= 0; end = text.indexOf('\n', start)) {
      this.readLine(text, start, end);
      start = end + 1;
    }
    return start;
  }

  private readLine(text: string, start: number, lineBreak: number) {
    const end = lineBreak > start && text[lineBreak - 1] === '\r' ? lineBreak - 1 : lineBreak;
    if (end === start) return this.endEvent();
    this.isPage ??= text.slice(start, end).trimStart().startsWith('<');
    if (this.isPage) return;
    if (text[start] === ':') return this.onComment();
    const data = fieldValue('data', text, start, end);
    if (data !== undefined) {
      this.data = this.data === undefined ? data : `${this.data}\n${data}`;
      return;
    }
    this.event = fieldValue('event', text, start, end) ?? this.event;
    this.id = fieldValue('id', text, start, end) ?? this.id;
  }

  private endEvent() {
    const { event, data, id } = this;
    this.forgetEvent();
    if (data !== undefined) this.onEvent(id === undefined ? { event, data } : { event, data, id });
  }

  private forgetEvent() {
    this.event = 'message';
    this.data = undefined;
    this.id = undefined;
  }
}

/** What follows the colon and one space, if the line belongs to that field. */
function fieldValue(field: string, text: string, start: number, end: number): string | undefined {
  if (!text.startsWith(field, start)) return undefined;
  const colon = start + field.length;
  if (colon === end) return '';
  if (text[colon] !== ':') return undefined;
  return text.slice(text[colon + 1] === ' ' ? colon + 2 : colon + 1, end);
}

/**
 * Reads the body to its end, or until the signal aborts, which is no failure. `onActivity` hears of every chunk
 * before it is parsed, so that comments and unfinished events count as signs of life.
 */
export async function readSse(
  response: Response,
  onEvent: (event: SseEvent) => void,
  signal?: AbortSignal,
  onActivity?: () => void,
  onComment?: () => void,
): Promise<void> {
  const parser = createSseParser((event) => {
    // A chunk may hold more events than its reader still wants.
    if (!signal?.aborted) onEvent(event);
  }, onComment);
  const push = (text: string) => parser.push(text);
  try {
    if (response.body) return await readBody(response.body, push, signal, onActivity);
    push(await response.text());
    onActivity?.();
  } catch (error) {
    // An abort also fails the read that was waiting.
    if (!signal?.aborted) throw error;
  } finally {
    parser.end();
  }
}
