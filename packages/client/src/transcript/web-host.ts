import { clip } from './arg-text';

/** The host of a web address without its "www.". Any other text comes back itself, cut short. */
export function hostOf(address: string | null | undefined): string | undefined {
  if (!address) return undefined;
  try {
    const url = new URL(/^[a-z]+:\/\//i.test(address) ? address : `https://${address}`);
    return url.hostname.replace(/^www\./, '');
  } catch {
    return clip(address, 40);
  }
}

/** Options of curl and wget that write a file or send data. A command with one of them does more than read. */
const WRITES =
  /\s(?:-[a-zA-Z]*[oOdTFX](?![a-zA-Z])|--(?:output|upload-file|form|request|data[\w-]*)(?![\w-]))/;

/** The host that a plain download command reads. */
export function fetchedHost(command: string | null | undefined): string | undefined {
  const first = (command ?? '').trim().split(/&&|;|\|/, 1)[0] ?? '';
  if (!/^(?:curl|wget)\s/.test(first) || WRITES.test(first)) return undefined;
  return hostOf(/https?:\/\/[^\s"']+/.exec(first)?.[0]);
}
