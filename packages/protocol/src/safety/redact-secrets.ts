// Hides credentials in text that is stored or sent. The text can be a megabyte of anything, so no pattern here may
// backtrack: a repetition begins only where a run of characters begins, and none can also match what follows it.

import { clipText } from '../values/clip-text';
import { oneLine } from '../values/one-line';

const HIDDEN = '[hidden]';

/** A quoted text. Inside another quoted text its quotes are escaped: \"like this\". */
const QUOTED = String.raw`(?<quote>\\?["'])[^]*?(?<!\\)\k<quote>`;

/** A login scheme with its credentials, such as "Basic cm9iaW4=", unless they are hidden already. */
const SCHEME = String.raw`[\w-]+[ \t]+(?!\[hidden\])[^\s"']+`;

const COOKIE = String.raw`[^\s"';=]+=(?:"[^\s"]*"|[^\s"';]*)`;
const COOKIES = String.raw`${COOKIE}(?:;[ \t]*${COOKIE})+`;

/**
 * What is assigned to a name in code, settings, headers or JSON. The name may be the end of a longer one, as in
 * `PGPASSWORD` or `clientSecret`. Not so `access_token` and `refresh_token` in a web address: this pattern would hide
 * the rest of the address with them, so they are left to the last replacement, which stops at the next "&".
 */
const assigned = (names: string, ...values: string[]) =>
  new RegExp(
    String.raw`(?<![?&](?:access|refresh)_)((?:${names})\b(?:\\?["'])?\s*[:=]\s*)` +
      `(?:${[QUOTED, ...values, String.raw`\S+`].join('|')})`,
    'gi',
  );

/** Applied one after the other, each to the result of the one before. */
const REPLACEMENTS: readonly (readonly [secret: RegExp, replacement: string])[] = [
  [/\bBearer\s+[\w.~+/=-]{8,}/gi, `Bearer ${HIDDEN}`],
  // A web token: three segments, the first of which begins with "eyJ". The lookahead settles where the token starts
  // within a run of characters. Without it, each "eyJ" in a long run would be tried, reading the rest of the run
  // again.
  [/(?<![\w-])(?=([\w-]*?)\beyJ[\w-]{8})\1eyJ[\w-]+\.[\w-]{8,}\.[\w-]{8,}/g, `$1${HIDDEN}`],
  // Keys of well-known providers.
  [/\b(?:(?:[spr]k|xox[bap]|gh[pousr]|shp(?:at|ca|pa))(?=[_-])|AKIA|AIza)[\w-]{12,}/g, HIDDEN],
  // "https://ann:password@host"
  [/(:\/\/[^\s/:@]*:)[^\s/@]+(?=@)/g, `$1${HIDDEN}`],
  [assigned('cookie', COOKIES), `$1${HIDDEN}`],
  [
    assigned('password|passwd|pwd|secret|(?:access|refresh)?token|api[_-]?key|auth|session[_-]?id'),
    `$1${HIDDEN}`,
  ],
  [new RegExp(`(--(?:password|token|secret|api-key)[= ])(?:${QUOTED}|\\S+)`, 'gi'), `$1${HIDDEN}`],
  // Comes after the other names: in "authorization: s3cret password = x" it would take "s3cret password" for a scheme
  // with its credentials, and leave the x in sight.
  [assigned('authorization', SCHEME), `$1${HIDDEN}`],
  // Digests and keys in hexadecimal or base64.
  [/\b[0-9a-f]{32,}\b/gi, HIDDEN],
  [/\b[\w+/-]{40,}={0,2}/g, HIDDEN],
  // Card numbers, in any digits.
  [/(?<![\w\p{Nd}])(?:\p{Nd}[ -]?){12,18}\p{Nd}(?![\w\p{Nd}])/gu, HIDDEN],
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
