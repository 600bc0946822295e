// The names that HTML has for characters. Browsers know them, phones don't.

/** Characters that follow each other from the given one; "-" stands for one that has no name. */
const IN_ORDER: readonly [first: number, names: string][] = [
  [
    0xa0,
    `nbsp iexcl cent pound curren yen brvbar sect uml copy ordf laquo not shy reg macr deg plusmn sup2 sup3 acute micro
    para middot cedil sup1 ordm raquo frac14 frac12 frac34 iquest Agrave Aacute Acirc Atilde Auml Aring AElig Ccedil
    Egrave Eacute Ecirc Euml Igrave Iacute Icirc Iuml ETH Ntilde Ograve Oacute Ocirc Otilde Ouml times Oslash Ugrave
    Uacute Ucirc Uuml Yacute THORN szlig agrave aacute acirc atilde auml aring aelig ccedil egrave eacute ecirc euml
    igrave iacute icirc iuml eth ntilde ograve oacute ocirc otilde ouml divide oslash ugrave uacute ucirc uuml yacute
    thorn yuml`,
  ],
  [
    0x391,
    `Alpha Beta Gamma Delta Epsilon Zeta Eta Theta Iota Kappa Lambda Mu Nu Xi Omicron Pi Rho - Sigma Tau Upsilon Phi Chi
    Psi Omega`,
  ],
  [
    0x3b1,
    `alpha beta gamma delta epsilon zeta eta theta iota kappa lambda mu nu xi omicron pi rho sigmaf sigma tau upsilon phi
    chi psi omega`,
  ],
  [0x2190, 'larr uarr rarr darr harr'],
  [0x21d0, 'lArr uArr rArr dArr hArr'],
];

/** Character and name in turns. */
const OTHERS =
  `& amp < lt > gt " quot ' apos – ndash — mdash ‘ lsquo ’ rsquo ‚ sbquo “ ldquo ” rdquo „ bdquo ‹ lsaquo › rsaquo
  … hellip • bull † dagger ‡ Dagger ‰ permil ′ prime ″ Prime ⁄ frasl € euro ™ trade Œ OElig œ oelig Š Scaron š scaron
  Ÿ Yuml ƒ fnof ˆ circ ˜ tilde ∀ forall ∂ part ∃ exist ∅ empty ∇ nabla ∈ isin ∉ notin ∋ ni ∏ prod ∑ sum − minus ∗ lowast
  √ radic ∝ prop ∞ infin ∠ ang ∧ and ∨ or ∩ cap ∪ cup ∫ int ∴ there4 ∼ sim ≅ cong ≈ asymp ≠ ne ≡ equiv ≤ le ≥ ge ⊂ sub ⊃ sup
  ⊄ nsub ⊆ sube ⊇ supe ⊕ oplus ⊗ otimes ⊥ perp ⋅ sdot ⌈ lceil ⌉ rceil ⌊ lfloor ⌋ rfloor ◊ loz ♠ spades ♣ clubs ♥ hearts
  ♦ diams ✓ check ✗ cross $ dollar | vert * ast _ lowbar [ lbrack ] rbrack { lbrace } rbrace`.split(/\s+/);

/**
 * A name gets its code from its place in the row: with 0x391 for Alpha, the "-" takes up 0x3a2, so
 * that Sigma lands on 0x3a3. Dropping it would shift each name after it by one. The "-" becomes a
 * key too, but ENTITY can't match it. In OTHERS the odd places hold names, each with its character
 * just before it. A blank can't be listed there, since the split would swallow it and put the
 * pairs out of step.
 */
const CHARACTERS = new Map([
  ...IN_ORDER.flatMap(([first, names]) =>
    names.split(/\s+/).map((name, index): [string, string] => [name, String.fromCodePoint(first + index)]),
  ),
  ...OTHERS.flatMap((name, index): [string, string][] => (index % 2 ? [[name, OTHERS[index - 1]!]] : [])),
  // Spaces and marks that can't be seen.
  ['ensp', '\u2002'],
  ['emsp', '\u2003'],
  ['thinsp', '\u2009'],
  ['zwnj', '\u200C'],
  ['zwj', '\u200D'],
  ['lrm', '\u200E'],
  ['rlm', '\u200F'],
] as const);

/**
 * One of the three groups is filled per match, and the semicolon is required. Capitals match as
 * well, but the lookup minds case: "&Dagger;" and "&dagger;" differ, and "&AMP;" stays as written.
 * Replaced text isn't read again, so "&amp;lt;" becomes "&lt;".
 */
const ENTITY = /&(?:#(\d{1,7})|#x([\da-f]{1,6})|([a-z][a-z\d]{1,8}));/gi;

/** What "&mdash;", "&#8212;" and the like stand for. */
export const decodeEntities = (text: string) =>
  text.replace(ENTITY, (entity, decimal?: string, hex?: string, name?: string) =>
    name ? (CHARACTERS.get(name) ?? entity) : numbered(decimal ? Number(decimal) : Number.parseInt(hex!, 16)),
  );

/**
 * Seven decimal or six hex digits can exceed the last code point, where String.fromCodePoint
 * throws. Halves of surrogate pairs are no characters alone. So 8212 gives a dash, but 55296
 * (0xd800) and 1114112 (0x110000) give the replacement character.
 */
const numbered = (code: number) =>
  code === 0 || code > 0x10_ff_ff || (code >= 0xd8_00 && code < 0xe0_00)
    ? '\uFFFD'
    : String.fromCodePoint(code);
