const FULL_EMAIL = /^[^\s@]+@(?:[^\s@.]+\.)+(?:\p{L}{2,}|xn--[a-z\d-]+)$/iu;

/** Whether the text is a complete address, rather than one that is still being typed. */
export function isFullEmail(text: string): boolean {
  const address = text.trim();
  return address.length <= 254 && FULL_EMAIL.test(address);
}

/** "r•••@example.com": enough for its owner to know it by. */
export function maskEmail(address: string): string {
  const at = address.lastIndexOf('@');
  return at > 0 ? `${address.slice(0, 1)}•••${address.slice(at)}` : '•••';
}
