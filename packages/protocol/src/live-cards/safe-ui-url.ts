const STORED_FILE = /^ruvo-file:[\w./-]{1,200}$/;

/** Whether a card may name this address: a stored file, or a page on the web that takes no password along. */
export function safeUiUrl(value: unknown): value is string {
  if (typeof value !== 'string' || value.length > 2048) return false;
  if (STORED_FILE.test(value)) return !value.includes('..');
  try {
    const { protocol, hostname, username, password } = new URL(value);
    return protocol === 'https:' && hostname !== '' && username === '' && password === '';
  } catch {
    return false;
  }
}
