// The phone's HTTP client reports everything that goes wrong as "Error: fetch failed". Whoever stopped a request on
// purpose must not take that for a lost connection, so both get the names that browsers give them, also when it
// happens while the answer is read.

import { abortError } from '@ruvo/client/abort-error';
import type { Fetch } from '@ruvo/client/client-options';

type Guard = <T>(work: Promise<T>) => Promise<T>;
type Body = ReadableStream<Uint8Array<ArrayBuffer>>;

/** Typed by what it shares with the standard. */
type PhoneFetch = (url: string, init?: Omit<RequestInit, 'window'>) => Promise<Response>;

export function failingAsStandard(fetch: PhoneFetch): Fetch {
  return async (url, init = {}) => {
    const guard: Guard = async (work) => {
      try {
        return await work;
      } catch (error) {
        if (init.signal?.aborted) throw abortError('The request was stopped.');
        throw new TypeError(error instanceof Error ? error.message : String(error), { cause: error });
      }
    };
    return guardBody(await guard(fetch(url, { ...init, headers: withoutCache(init) })), guard);
  };
}

/** The phone's client knows no cache mode, but what it asks honours the header. */
function withoutCache({ cache, headers }: RequestInit): Headers {
  const sent = new Headers(headers);
  if (cache === 'no-store' || cache === 'no-cache') sent.set('cache-control', 'no-cache');
  return sent;
}

/** Its `json` reads through `text`, so text that is no JSON still fails as such. */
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

/** Takes hold of the source with the first read: until then its owner may still read it as text. */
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
