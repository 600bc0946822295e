import type { Fetch } from '@ruvo/client/client-options';

/** The browser's HTTP client. Its answers arrive chunk by chunk. */
export const httpFetch: Fetch = (url, init) => fetch(url, init);
