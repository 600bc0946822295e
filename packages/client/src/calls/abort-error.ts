/** An error that callers treat like an abort of their own: nobody waits for this work any more. */
export const abortError = (message: string): Error =>
  Object.assign(new Error(message), { name: 'AbortError' });

export const isAbort = (error: unknown) => error instanceof Error && error.name === 'AbortError';
