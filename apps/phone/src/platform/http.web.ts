import type { Fetch } from '@ruvo/client/client-options';

/**
 * The browser's HTTP client. Its answers arrive chunk by chunk. The browser's own cache would keep them for longer than
 * somebody is signed in.
 */
export const httpFetch: Fetch = (url, init) => fetch(url, { cache: 'no-store', ...init });
