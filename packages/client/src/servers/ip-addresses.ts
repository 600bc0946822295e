// Addresses of machines that are written as numbers.

/** The four numbers of an IPv4 address. */
export function ipv4(hostname: string): number[] | null {
  const parts = hostname.split('.');
  const valid = parts.length === 4 && parts.every((part) => /^(?:0|[1-9]\d{0,2})$/.test(part) && +part < 256);
  return valid ? parts.map(Number) : null;
}

/** The eight numbers of an IPv6 address, which stands in brackets. */
export function ipv6(hostname: string): number[] | null {
  const [, text = ''] = /^\[([\da-f:]+)\]$/.exec(hostname) ?? [];
  const [start = [], end, ...more] = text.split('::').map((part) => (part ? part.split(':') : []));
  const missing = 8 - start.length - (end?.length ?? 0);
  if (more.length > 0 || (end ? missing < 1 : missing !== 0)) return null;
  const groups = [...start, ...Array<string>(missing).fill('0'), ...(end ?? [])];
  return groups.every((group) => /^[\da-f]{1,4}$/.test(group)) ? groups.map((group) => +`0x${group}`) : null;
}

/** The same as `ipv4`, also for one that is written as an IPv6 address: "[::ffff:7f00:1]" is 127.0.0.1. */
export function anyIpv4(hostname: string): number[] | null {
  const groups = ipv6(hostname);
  if (!groups) return ipv4(hostname);
  const [mark = 0, high = 0, low = 0] = groups.slice(5);
  const isIpv4 = groups.slice(0, 5).every((group) => group === 0) && (mark === 0 || mark === 0xffff);
  return isIpv4 ? [high >> 8, high & 0xff, low >> 8, low & 0xff] : null;
}
