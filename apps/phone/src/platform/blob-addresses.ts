// A browser shows a picked picture by an address that keeps the picture in memory for as long as the page is open.

import { blobTypeOf } from './blob-type';

const addresses = new Set<string>();

export function addressOf(blob: Blob, name = ''): string {
  const address = URL.createObjectURL(new Blob([blob], { type: blobTypeOf(name, blob.type) }));
  addresses.add(address);
  return address;
}

/** Whoever uses the page next finds none of them. */
export function forgetAddresses() {
  for (const address of addresses) URL.revokeObjectURL(address);
  addresses.clear();
}
