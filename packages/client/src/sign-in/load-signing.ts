let signing: typeof import('./device-key') | undefined;

/** What signs is large, and no first picture needs it. A browser may fail to load it: then it can be called again. */
export async function loadSigning() {
  signing ??= await import('./device-key');
  return signing;
}
