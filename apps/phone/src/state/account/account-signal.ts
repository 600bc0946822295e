// Whatever is begun for a signed-in account ends with it. Take the signal before the first wait, pass it on to
// requests, and test it after every wait, before touching state, storage or notifications.

let account = new AbortController();
account.abort();

/** Aborted while nobody is signed in. */
export const accountSignal = (): AbortSignal => account.signal;

export function beginAccount() {
  if (account.signal.aborted) account = new AbortController();
}

export function endAccount() {
  account.abort();
}
