// A browser shows a picked picture by an address that keeps the picture in memory for as long as the page is open.

const addresses = new Set<string>();

const CANNOT_RUN = /^(?:image\/(?!svg)|audio\/|video\/)/;

export function addressOf(blob: Blob): string {
  // In a tab of its own it would be one of the app's pages. Whatever could run there is only downloaded.
  const shown = CANNOT_RUN.test(blob.type) ? blob : new Blob([blob], { type: 'application/octet-stream' });
  const address = URL.createObjectURL(shown);
  addresses.add(address);
  return address;
}

/** Whoever uses the page next finds none of them. */
export function forgetAddresses() {
  for (const address of addresses) URL.revokeObjectURL(address);
  addresses.clear();
}
