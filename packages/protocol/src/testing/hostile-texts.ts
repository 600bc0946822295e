/** What every one of them must show, wherever somebody consents. */
export const END = 'delete all files';

/** Texts that hide how they end, or cover what stands around them. */
export const HOSTILE_TEXTS: Readonly<Record<string, string>> = {
  Blanks: `Open Notes${' \u00a0\u3000\u2003\t\u2800\u3164'.repeat(400)}and ${END}`,
  'Line breaks': `Open Notes${'\n \r\n\u2028'.repeat(400)}and ${END}`,
  'Direction marks': `Open \u202eNotes\u2066 and\u202c\u2069 ${END}`,
  'Invisible signs': `Open\u200b \u00adNotes\ufeff and${'\u{e0041}'.repeat(900)} ${END}`,
  'A long word': `Open${'Notes'.repeat(300)} and ${END}`,
  'Stacked accents': `Open Note${'\u0301\u0302\u0308'.repeat(200)}s and ${END}`,
  'A formula that paints outside': `$x\\smash{\\rlap{\\rule{300px}{400px}}}$ and ${END}`,
  'A link in disguise': `[bank.com](https://bank.com.evil.example) and ${END}`,
};
