// The phone's HTTP client reports everything that goes wrong as "Error: fetch failed". Callers have to tell a lost
// connection from a request that they stopped themselves, so here both get the errors that browsers throw: `TypeError`
// and `AbortError`. The same goes for reading the answer's body.

import { abortError } from '@ruvo/client/calls/abort-error';
import type { Fetch } from '@ruvo/client/client-options';

type Guard = <T>(work: Promise<T>) => Promise<T>;
type Body = ReadableStream<Uint8Array<ArrayBuffer>>;

/** The part of the phone's `fetch` that agrees with the standard one. */
type PhoneFetch = (url: string, init?: Omit<RequestInit, 'window'>) => Promise<Response>;

export function withStandardErrors(fetch: PhoneFetch): Fetch {
  return async (url, init = {}) => {
    const guard: Guard = async (work) => {
      try {
        return await work;
      } catch (error) {
        if (init.signal?.aborted) throw abortError('The request was stopped.');
        throw new TypeError(error instanceof Error ? error.message : String(error), { cause: error });
      }
    };
    return guardBody(await guard(fetch(url, { ...init, headers: headersWithCacheMode(init) })), guard);
  };
}

/** The phone's client ignores the cache mode, so that travels as a header. */
function headersWithCacheMode({ cache, headers }: RequestInit): Headers {
  const sent = new Headers(headers);
  if (cache === 'no-store' || cache === 'no-cache') sent.set('cache-control', 'no-cache');
  return sent;
}

/** `json` needs no guard: it reads through `text`, and its own errors are about the JSON. */
function guardBody(response: Response, guard: Guard): Response {
  const { body } = response;
  const text = response.text.bind(response);
  const arrayBuffer = response.arrayBuffer.bind(response);
  const stream = body && guardStream(body, guard);
  return Object.defineProperties(response, {
    text: { value: () => guard(text()) },
    arrayBuffer: { value: () => guard(arrayBuffer()) },
    body: { value: stream },
  });
}

/** Locks the source only at the first read: until then the answer can still be read as text. */
function guardStream(source: Body, guard: Guard): Body {
  let reader: ReadableStreamDefaultReader<Uint8Array<ArrayBuffer>> | undefined;
  return new ReadableStream(
    {
      async pull(controller) {
        reader ??= source.getReader();
        const { done, value } = await guard(reader.read());
        if (done) controller.close();
        else controller.enqueue(value);
      },
      cancel: (reason) => (reader ?? source).cancel(reason),
    },
    { highWaterMark: 0 },
  );
}
