// `fetch` says nothing while a body goes out, and on a slow connection that may take minutes.

import { abortError } from '@ruvo/client/calls/abort-error';
import type { SendingFetch } from '@ruvo/client/client-options';

export const sendingFetch: SendingFetch = (url, { method = 'GET', headers, body, signal }, onSent) =>
  new Promise((resolve, reject) => {
    const request = new XMLHttpRequest();
    const fail = () =>
      reject(
        signal?.aborted ? abortError('The request was stopped.') : new TypeError('Network request failed'),
      );
    // A signal that has already aborted fires no further event, so the listener below would never
    // hear of it.
    if (signal?.aborted) return fail();
    signal?.addEventListener('abort', () => request.abort());
    Object.assign(request, { onerror: fail, onabort: fail, onload: () => resolve(answerOf(request)) });
    request.upload.onprogress = onSent;
    request.open(method, url);
    // Headers can be set only once the request is open.
    for (const [name, value] of Object.entries({ ...headers })) request.setRequestHeader(name, value);
    request.send(body as XMLHttpRequestBodyInit);
  });

function answerOf(request: XMLHttpRequest): Response {
  const { status, statusText, responseText } = request;
  const headers = new Headers();
  // Splits at the first colon, so "etag: a:b" gives the value "a:b".
  for (const [, name = '', value = ''] of request.getAllResponseHeaders().matchAll(/^([^:\r\n]+):(.*)$/gm)) {
    headers.append(name, value.trim());
  }
  // A 204 or 304 answer must have no body, and even an empty string counts as one: Response would
  // throw.
  return new Response(responseText || null, { status, statusText, headers });
}
