// A laptop shows a code, and the phone that scans it sends photos there. The code holds a token: alone, or in a link.

/** Where Ruvo's own pages are. */
export const CAPTURE_ORIGINS = [
  'https://ruvo.ai',
  'https://app.ruvo.ai',
  'https://staging.ruvo.ai',
  'https://app.staging.ruvo.ai',
] as const;

const ORIGIN = /^https?:\/\/[^/?#]*/i;
const APP_LINK = /^(?:ostrel|morvane):\/\/\/?/i;

/** `extraOrigins`: where a server of one's own is. */
export function captureTokenFrom(text: string, extraOrigins: readonly string[] = []): string | null {
  const code = text.trim();
  if (/^[\w-]{32,128}$/.test(code)) return code;
  const path = capturePath(code, extraOrigins)?.split(/[?#]/, 1)[0];
  const [, part = ''] = /^\/(?:c|learn\/capture)\/([^/]+)\/*$/.exec(path ?? '') ?? [];
  try {
    const token = decodeURIComponent(part);
    return /^[\w-]{16,128}$/.test(token) ? token : null;
  } catch {
    return null;
  }
}

function capturePath(link: string, extraOrigins: readonly string[]): string | null {
  const originOf = (address: string) => ORIGIN.exec(address.trim())?.[0].toLowerCase();
  const origin = originOf(link);
  if (origin === undefined) return APP_LINK.test(link) ? link.replace(APP_LINK, '/') : null;
  return [...CAPTURE_ORIGINS, ...extraOrigins].some((known) => originOf(known) === origin)
    ? link.slice(origin.length)
    : null;
}
