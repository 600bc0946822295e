import { blobTypeOf } from './blob-type';
import type { PickedFile } from './picked-file';

let address: string | undefined;

export function clearExports() {
  if (address) URL.revokeObjectURL(address);
  address = undefined;
}

export function writeExport(name: string, text: string, mime: string): string {
  clearExports();
  address = URL.createObjectURL(new Blob([text], { type: blobTypeOf(name, mime) }));
  return address;
}

export async function takeText({ uri, blob }: PickedFile): Promise<string> {
  URL.revokeObjectURL(uri);
  return (await blob?.text()) ?? '';
}
