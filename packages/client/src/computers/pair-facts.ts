// What people see of a device that asks to be paired.

export interface PairInfo {
  name: string;
  os?: string | null;
  /** "browser" for a browser's extension. */
  platform?: string | null;
  /** Where the request came from. */
  requester?: { ip?: unknown; agent?: unknown } | null;
}

export interface PairFacts {
  name: string;
  os: string;
  kind: 'computer' | 'browser';
  /** Empty when nobody knows. */
  from: string;
}

/** What our own programs are called. */
export const PAIR_WORDS = { app: 'Ruvo AI app', cli: 'Ruvo command line' };

/**
 * For a browser the `os` text is passed on as it came; a computer's goes through `friendlyOs`.
 */
export function pairFacts({ name, os, platform, requester }: PairInfo, words = PAIR_WORDS): PairFacts {
  const isBrowser = platform === 'browser';
  return {
    name,
    os: isBrowser ? (os ?? '') : friendlyOs(os),
    kind: isBrowser ? 'browser' : 'computer',
    from: requesterText(requester, words),
  };
}

const MAC = /^(?:macos|darwin|mac ?os ?x?)\b\s*(\d+(?:\.\d+)?)?/i;
const WINDOWS = /^win(?:dows|32)?\b\s*(?:(\d+)(?:\.\d+\.(\d+))?)?/i;
const FIRST_WINDOWS_11 = 22_000;

/** The system as its owner knows it: "darwin 23" is "macOS". */
export function friendlyOs(os: string | null | undefined): string {
  const text = (os ?? '').trim();
  const mac = MAC.exec(text);
  // The number counts just when the text starts with "mac": "macOS 14.2" keeps it, whereas
  // Darwin's is the kernel's version and would mislead.
  if (mac) return mac[1] && /^mac/i.test(text) ? `macOS ${mac[1]}` : 'macOS';
  const windows = WINDOWS.exec(text);
  if (windows) {
    const [, version, build] = windows;
    // Windows 11 still calls itself 10.0, so the build decides: "Windows 10.0.22631" is at least
    // 22,000 and becomes "Windows 11".
    if (build) return Number(build) >= FIRST_WINDOWS_11 ? 'Windows 11' : 'Windows 10';
    return version ? `Windows ${version}` : 'Windows';
  }
  return /^linux\b/i.test(text) ? 'Linux' : text;
}

/** Where the request came from: "203.0.113.7 · Chrome 120". */
export function requesterText(requester: PairInfo['requester'], words = PAIR_WORDS): string {
  const { ip, agent } = requester ?? {};
  // The requester's fields are of unknown type, so anything but text is left out, and length is
  // capped for display.
  const address = typeof ip === 'string' ? ip.trim().slice(0, 64) : '';
  const program = typeof agent === 'string' ? programName(agent, words) : '';
  return [address, program].filter(Boolean).join(' · ');
}

const BROWSER = /Ruvo[A-Za-z ]*\/\d[\d.]*|Edg\/\d+|Firefox\/\d+|Chrome\/\d+|Version\/\d[\d.]* Safari/;

function programName(agent: string, words: typeof PAIR_WORDS): string {
  // Cut before the patterns run, which bounds their work; control characters would otherwise reach
  // the screen.
  const text = agent
    .slice(0, 1000)
    .replace(/[\x00-\x1f\x7f]/g, '')
    .trim();
  if (/^ruvo-cli\b/i.test(text)) return words.cli;
  if (/^(?:ruvo-app|ostrel-node|ruvo-node)\b/i.test(text)) return words.app;
  // "Version/17.2 Safari" turns into "Safari 17.2 Safari" and then loses its tail; "Firefox/121"
  // becomes "Firefox 121".
  const browser = BROWSER.exec(text)?.[0]
    .replace('Edg/', 'Edge ')
    .replace('Version/', 'Safari ')
    .replace(/ Safari$/, '')
    .replace('/', ' ');
  // Text without a slash is taken whole as a name. With one, an unrecognized agent is cut at the
  // first blank or bracket, so "curl/8.4.0 (x)" gives "curl/8.4.0".
  const name = text.includes('/') ? (browser ?? text.split(/[ (]/, 1)[0] ?? '') : text;
  return name.slice(0, 48);
}
