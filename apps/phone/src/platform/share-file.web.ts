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
    if (navigator.canShare?.({ files })) return shareOrLeave({ files });
  }
  Object.assign(document.createElement('a'), { href: uri, download: name }).click();
}

async function shareOrLeave(data: ShareData) {
  try {
    await navigator.share(data);
  } catch (error) {
    // Whoever closes the sheet has changed their mind.
    if ((error as Error).name !== 'AbortError') throw error;
  }
}
