/** An error that callers take for an abort of their own: work that nobody waits for any more. */
export const abortError = (message: string): Error =>
  Object.assign(new Error(message), { name: 'AbortError' });
