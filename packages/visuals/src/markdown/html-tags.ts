// Which angle brackets hold a tag, and which hold a word: "ssh <user>@<host>", "Dear <Name>".

const NAMES = new Set(
  `a abbr acronym address applet area article aside audio b base basefont bdi bdo big blockquote body br button canvas caption
  center cite code col colgroup data datalist dd del details dfn dialog dir div dl dt em embed fieldset figcaption figure font
  footer form frame frameset h1 h2 h3 h4 h5 h6 head header hgroup hr html i iframe img input ins kbd label legend li link main
  map mark marquee menu meta meter nav nobr noembed noframes noscript object ol optgroup option output p param picture pre
  progress q rp rt ruby s samp script search section select slot small source span strike strong style sub summary sup table
  tbody td template textarea tfoot th thead time title tr track tt u ul var video wbr
  svg animate animateMotion animateTransform circle clipPath defs desc ellipse feBlend feColorMatrix feComponentTransfer
  feComposite feConvolveMatrix feDiffuseLighting feDisplacementMap feDistantLight feDropShadow feFlood feFuncA feFuncB feFuncG
  feFuncR feGaussianBlur feImage feMerge feMergeNode feMorphology feOffset fePointLight feSpecularLighting feSpotLight feTile
  feTurbulence filter foreignObject g image line linearGradient marker mask metadata mpath path pattern polygon polyline
  radialGradient rect set stop switch symbol text textPath tspan use view`.split(/\s+/),
);

const TAG = /^<\/?([a-z][\w-]*)((?:"[^"]*"|'[^']*'|[^"'])*?)\/?>$/i;
const VALUES = /=\s*(?:"[^"]*"|'[^']*'|[^\s"'>]+)/g;
/** The only attributes without a value that texts have. */
const FLAGS =
  /^(?:[\w:.@-]+=|(?:checked|controls|disabled|hidden|loop|muted|open|reversed|selected)(?![\w:.@-])|\s)*$/i;

/** Who writes "cd <path>" or "<ADDRESS>" means a word, unless a tag of that name is closed. */
const WORDS =
  /^<(?!BR|HR)([A-Z]+|address|code|data|dir|image|label|link|map|menu|object|option|output|param|path|section|source|switch|symbol|table|text|time|title|video|view)>$/;

/** In "a<b and b>c" no tag stands, though one is called "b". `after` is the text that follows. */
export function isTag(written: string, after: string): boolean {
  if (/^<[!?]/.test(written)) return true;
  const [, name = '', attributes = ''] = TAG.exec(written) ?? [];
  const isName = NAMES.has(name) || (name === name.toUpperCase() && NAMES.has(name.toLowerCase()));
  if (!isName || !FLAGS.test(attributes.replace(VALUES, '= '))) return false;
  return !WORDS.test(written) || after.includes(`</${name}>`);
}
