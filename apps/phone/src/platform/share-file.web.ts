/** Shares a file where the browser can, and saves it elsewhere. */
export async function shareLocalFile(
  uri: string,
  name: string,
  mime: string,
  _title?: string,
): Promise<void> {
  const isTouched = matchMedia('(pointer: coarse)').matches;
  if (isTouched && navigator.userActivation?.isActive) {
    const blob = await (await fetch(uri)).blob();
    const files = [new File([blob], name, { type: mime || blob.type })];
    if (navigator.canShare?.({ files }) && (await hasShared({ files }))) return;
  }
  Object.assign(document.createElement('a'), { href: uri, download: name }).click();
}

/** False when the browser takes no such file after all, as those for Android do with Office documents. */
async function hasShared(data: ShareData): Promise<boolean> {
  try {
    await navigator.share(data);
    return true;
  } catch (error) {
    // Whoever closes the sheet has changed their mind.
    return (error as Error).name === 'AbortError';
  }
}
