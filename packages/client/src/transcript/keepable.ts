// What of a record may be kept or shown: neither secrets nor pictures.

import { isRecord } from '@ruvo/protocol/values/json-record';

/** `secrets`: each with what may be shown of it. */
export const keepable = <T extends object>(record: T, secrets: Map<string, string>) =>
  kept(record, secrets) as T;

export function withoutSecrets(text: string, secrets: Map<string, string>): string {
  let shown = text;
  for (const [secret, masked] of secrets) {
    // A short code such as "12" would be found everywhere, so it is hidden only where it stands alone.
    if (text.trim() === secret) return masked;
    if (secret.length >= 4) shown = shown.replaceAll(secret, masked);
    else for (const quote of `"'`) shown = shown.replaceAll(quote + secret + quote, quote + masked + quote);
  }
  return shown;
}

/** Deeper values are left out: `JSON.stringify` would fail on endless nesting. */
const MAX_DEPTH = 60;

const isPicture = (text: string) =>
  text.startsWith('data:image/') || (text.length > 1000 && /^[A-Za-z0-9+/]+={0,2}$/.test(text));

function kept(value: unknown, secrets: Map<string, string>, depth = 0): unknown {
  if (typeof value === 'string') return isPicture(value) ? undefined : withoutSecrets(value, secrets);
  if (!isRecord(value)) return value;
  if (depth > MAX_DEPTH) return undefined;
  const keep = (entry: unknown) => kept(entry, secrets, depth + 1);
  if (Array.isArray(value)) return value.map(keep).filter((entry) => entry !== undefined);
  return Object.fromEntries(Object.entries(value).map(([key, entry]) => [key, keep(entry)]));
}
