import { streamSSE } from 'hono/streaming';
import type { Call } from './app';
import type { LoggedEvent } from './event-log';

/** How often a quiet stream shows that it is alive. */
const BEAT_MS = 15_000;

/** Answers with events as they come, until there are no more or the reader has gone. */
export function eventStream(c: Call, events: (gone: AbortSignal) => AsyncIterable<LoggedEvent>) {
  return streamSSE(c, async (stream) => {
    const reader = new AbortController();
    stream.onAbort(() => reader.abort());
    const beat = setInterval(() => void stream.write(': alive\n\n'), BEAT_MS);
    for await (const { seq, type, body } of events(reader.signal)) {
      await stream.writeSSE({ id: String(seq), event: type, data: JSON.stringify(body) });
    }
    clearInterval(beat);
  });
}
