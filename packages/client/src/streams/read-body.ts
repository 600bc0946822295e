import { abortError } from '../calls/abort-error';

/** Reads the body to its end, or until the signal aborts, which is no failure. `onActivity` hears of every chunk first. */
export async function readBody(
  body: ReadableStream<Uint8Array>,
  push: (text: string) => void,
  signal?: AbortSignal,
  onActivity?: () => void,
) {
  const reader = body.getReader();
  const decoder = new TextDecoder();
  const cancel = () => void reader.cancel().catch(() => {});
  signal?.addEventListener('abort', cancel);
  try {
    while (!signal?.aborted) {
      const { done, value } = await reader.read();
      if (done) return;
      onActivity?.();
      push(decoder.decode(value, { stream: true }));
    }
  } finally {
    signal?.removeEventListener('abort', cancel);
    // A body that nobody reads any more would keep its connection open.
    cancel();
    reader.releaseLock();
  }
}

/** The whole answer as text. `onPiece` hears of each piece that arrives, and may end it by an error. */
export async function readText(
  response: Response,
  onPiece: () => void,
  signal: AbortSignal,
): Promise<string> {
  // A phone's uploads are answered in one piece.
  if (!response.body) return response.text();
  let text = '';
  const add = (more: string) => {
    text += more;
  };
  await readBody(response.body, add, signal, onPiece);
  if (signal.aborted) throw abortError('The request was stopped.');
  return text;
}
