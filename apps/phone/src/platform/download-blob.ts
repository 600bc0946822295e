import { nonsense, toError } from '@ruvo/client/calls/errors';
import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { clock } from './clock';
import { mayBePage } from './page-instead';

/** Phones give up on a silent server by themselves. */
const SILENCE_LIMIT_MS = 30_000;

interface BlobDownload {
  name: string;
  url: string;
  headers: Record<string, string>;
  signal: AbortSignal;
}

/** Fetches a file into a browser's memory. */
export async function downloadBlob({ name, url, headers, signal }: BlobDownload): Promise<Blob> {
  const blob = await withTimeLimit(
    clock,
    SILENCE_LIMIT_MS,
    async (limit, goOn) => {
      // The browser's own cache would keep the file for longer than its owner is signed in.
      const response = await fetch(url, { headers, signal: limit, cache: 'no-store' });
      if (!response.ok) throw await toError(response);
      if (isPage(response) && !mayBePage(name)) throw nonsense();
      const heard = new TransformStream({
        transform(piece, body) {
          goOn();
          body.enqueue(piece);
        },
      });
      return new Response(response.body?.pipeThrough(heard), response).blob();
    },
    signal,
  );
  signal.throwIfAborted();
  return blob;
}

const isPage = ({ headers }: Response) => headers.get('content-type')?.includes('html') === true;
