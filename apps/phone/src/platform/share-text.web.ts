import { forExcel } from './csv';

/** Shares a text where the browser can, and saves it as a file elsewhere. */
export async function shareText(title: string, text: string, fileName: string): Promise<void> {
  const isTouched = matchMedia('(pointer: coarse)').matches;
  if (isTouched && navigator.canShare?.({ title, text })) return navigator.share({ title, text });
  const address = URL.createObjectURL(new Blob([forExcel(text)], { type: 'text/csv;charset=utf-8' }));
  Object.assign(document.createElement('a'), { href: address, download: fileName }).click();
  setTimeout(() => URL.revokeObjectURL(address), 10_000);
}
