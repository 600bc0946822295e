const FULL_EMAIL = /^[^\s@]+@(?:[^\s@.]+\.)+(?:\p{L}{2,}|xn--[a-z\d-]+)$/iu;

/** Whether the text is a complete address, rather than one that is still being typed. */
export function isFullEmail(text: string): boolean {
  const address = text.trim();
  return address.length <= 254 && FULL_EMAIL.test(address);
}
