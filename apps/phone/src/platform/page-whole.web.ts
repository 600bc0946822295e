let coming: Promise<void> | undefined;

/**
 * Loads what several late parts of the app share, which the first picture doesn't wait for: none of them runs without it.
 * After a failure the next call tries again.
 */
export function pageWhole(): Promise<void> {
  coming ??= loadShared().catch((error) => {
    coming = undefined;
    throw error;
  });
  return coming;
}

async function loadShared(): Promise<void> {
  // The bundler names it in the page, unless it leaves the app in one piece.
  const address = globalThis.document?.querySelector<HTMLLinkElement>('link[rel="shared-script"]')?.href;
  if (!address) return;
  const script = document.createElement('script');
  script.src = address;
  await new Promise((resolve, reject) => {
    script.onload = resolve;
    script.onerror = () => reject(new TypeError("What the app's late parts share didn't come."));
    document.head.append(script);
  }).finally(() => script.remove());
}
