import type { Call } from './scripted-fetch';

/** A response whose body the test writes; an abort of its call breaks it, as the platform's does. */
export function openResponse({ init: { signal } }: Call) {
  let body: ReadableStreamDefaultController<Uint8Array> | null = null;
  const stream = new ReadableStream<Uint8Array>({
    start: (controller) => void (body = controller),
    cancel: () => void (body = null),
  });
  const bytes = new TextEncoder();
  const end = (run: (controller: ReadableStreamDefaultController<Uint8Array>) => void) => {
    if (body) run(body);
    body = null;
  };
  signal?.addEventListener('abort', () => end((open) => open.error(signal.reason)));
  return {
    response: new Response(stream),
    isOpen: () => body !== null,
    send: (text: string | Uint8Array) => body?.enqueue(typeof text === 'string' ? bytes.encode(text) : text),
    close: () => end((open) => open.close()),
    breaks: () => end((open) => open.error(new TypeError('network connection was lost'))),
  };
}

/** A call that is never answered; it ends when its caller gives up. */
export const noAnswer = ({ init: { signal } }: Call): Promise<Response> =>
  new Promise((_, reject) => {
    if (signal?.aborted) reject(signal.reason);
    signal?.addEventListener('abort', () => reject(signal.reason));
  });

/** What a hotel's network answers in the place of any server, until somebody has signed in there. */
export const hotelPage = () => new Response('<!doctype html>\n<script>\n:root\nsend({\ndata: 1,\n\n})\n');
