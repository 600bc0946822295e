// Hides credentials in text that is stored or sent. The text can be a megabyte of anything, so no pattern here
// may backtrack: a run is entered at its start only, and what follows a repetition can't be part of it.

import { clipText } from './clip-text';
import { oneLine } from './one-line';

const HIDDEN = '[hidden]';

/** A quoted text, its quotes escaped when it stands inside another one. */
const QUOTED = String.raw`(?<quote>\\?["'])[^]*?(?<!\\)\k<quote>`;

/** A login scheme with its credentials, unless those are hidden already. */
const SCHEME = String.raw`[\w-]+[ \t]+(?!\[hidden\])[^\s"']+`;

const COOKIE = String.raw`[^\s"';=]+=(?:"[^\s"]*"|[^\s"';]*)`;
const COOKIES = String.raw`${COOKIE}(?:;[ \t]*${COOKIE})+`;

/**
 * What is assigned to a name in code, settings, headers or JSON. The name may end a longer one (`DB_PASSWORD`),
 * except for the two parameters of web addresses whose neighbours should stay readable.
 */
const assigned = (names: string, ...values: string[]) =>
  new RegExp(
    String.raw`(?<![a-z0-9])(?<![?&](?:access|refresh)_)((?:${names})\b(?:\\?["'])?\s*[:=]\s*)` +
      `(?:${[QUOTED, ...values, String.raw`\S+`].join('|')})`,
    'gi',
  );

/** In this order: each works on what the one before it left. */
const REPLACEMENTS: readonly (readonly [secret: RegExp, replacement: string])[] = [
  [/\bBearer\s+[\w.~+/=-]{8,}/gi, `Bearer ${HIDDEN}`],
  // A web token. The lookahead finds its start within a run once and for all; trying every "eyJ" of a long run
  // would read the rest of the run each time.
  [/(?<![\w-])(?=([\w-]*?)\beyJ[\w-]{8})\1eyJ[\w-]+\.[\w-]{8,}\.[\w-]{8,}/g, `$1${HIDDEN}`],
  // Keys of well-known providers.
  [/\b(?:(?:[spr]k|xox[bap]|gh[pousr])(?=[_-])|AKIA|AIza)[\w-]{12,}/g, HIDDEN],
  [assigned('cookie', COOKIES), `$1${HIDDEN}`],
  [assigned('password|passwd|pwd|secret|token|api[_-]?key|auth|session[_-]?id'), `$1${HIDDEN}`],
  [new RegExp(`(--(?:password|token|secret|api-key)[= ])(?:${QUOTED}|\\S+)`, 'gi'), `$1${HIDDEN}`],
  // After the other names: what looks like a scheme may be the credential, and the next word such a name.
  [assigned('authorization', SCHEME), `$1${HIDDEN}`],
  // Digests and keys in hexadecimal or base64.
  [/\b[0-9a-f]{32,}\b/gi, HIDDEN],
  [/\b[\w+/-]{40,}={0,2}/g, HIDDEN],
  // Card numbers.
  [/\b(?:\d[ -]?){12,18}\d\b/g, HIDDEN],
  // Parameters of web addresses.
  [/([?&](?:token|code|key|secret|access_token|refresh_token|sig|signature)=)[^&\s]+/gi, `$1${HIDDEN}`],
];

export const redactSecrets = (text: string) =>
  REPLACEMENTS.reduce((redacted, [secret, replacement]) => redacted.replace(secret, replacement), text);

/** The redacted text on one line of at most `max` characters. */
export function safeClip(text: string, max: number): string {
  const line = oneLine(redactSecrets(text));
  return line.length <= max ? line : clipText(line, max).replace(/ …$/, '…');
}
