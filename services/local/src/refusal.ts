import type { ContentfulStatusCode } from 'hono/utils/http-status';

interface RefusalExtras {
  /** What explains the refusal to the client's code. */
  details?: Record<string, unknown>;
  /** Members that stand beside `code` and `message`. */
  members?: Record<string, unknown>;
  retryAfterS?: number;
}

/** Thrown by whoever can't do what was asked; answered in the form that all of Ruvo's servers share. */
export class Refusal extends Error {
  constructor(
    readonly status: ContentfulStatusCode,
    readonly code: string,
    message: string,
    private readonly extras: RefusalExtras = {},
  ) {
    super(message);
  }

  get body() {
    const { details, members } = this.extras;
    return { error: { code: this.code, message: this.message, details, ...members } };
  }

  get headers(): Record<string, string> {
    const { retryAfterS } = this.extras;
    return retryAfterS === undefined ? {} : { 'retry-after': String(retryAfterS) };
  }
}

export const notFound = (thing: string) => new Refusal(404, 'not_found', `There is no such ${thing}.`);
