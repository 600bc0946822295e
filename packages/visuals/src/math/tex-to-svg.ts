import { typeset } from './typesetter';

export interface FormulaSvg {
  xml: string;
  /** In points, as the others. */
  width: number;
  height: number;
  /** How far it reaches below the line. */
  descent: number;
}

interface TexToSvgOptions {
  /** A formula of its own, rather than one in a line of text. */
  display: boolean;
  /** In points. */
  fontSize: number;
  color?: string;
}

/** Sizes are in ex: what the height of an x is to the font. */
interface Typeset {
  xml: string;
  width: number;
  height: number;
  verticalAlign: number;
}

const EX_PER_FONT_SIZE = 0.45;
/** Longer formulas would hold up the phone for seconds, and so would what a short one can grow into. */
const LONGEST_TEX = 1500;
const LONGEST_SVG = 500_000;
/** Of all that it is made of, what can't be seen included. A phone keeps a picture of that size in its memory. */
const WIDEST_EX = 500;
const TALLEST_EX = 150;
const LARGEST_EX2 = 15_000;
const CACHE_SIZE = 300;

/** A colour may be an address in disguise, which browsers would load. */
const NO_COLOR = /(?:fill|stroke)="(?!#?\w*"|rgba?\([\d.,% ]*\)")/;

/** The typesetter leaves the look of a table's lines to a style sheet. */
const LINES = new Map([
  ['solid', ''],
  ['dashed', ' stroke-dasharray="140"'],
  ['dotted', ' stroke-dasharray="0,140" stroke-linecap="round"'],
]);

const cache = new Map<string, Typeset>();

/** Draws a formula; null when it is wrong or too long. */
export function texToSvg(tex: string, { display, fontSize, color }: TexToSvgOptions): FormulaSvg | null {
  const key = (display ? 'D' : 'I') + tex;
  const typeset = cache.get(key) ?? typesetWithin(tex, display);
  if (!typeset) return null;
  if (!cache.has(key)) {
    if (cache.size > CACHE_SIZE) cache.clear();
    cache.set(key, typeset);
  }
  const { xml, width, height, verticalAlign } = typeset;
  const pointsPerEx = EX_PER_FONT_SIZE * fontSize;
  return {
    xml: color ? xml.replaceAll('currentColor', color) : xml,
    width: width * pointsPerEx,
    height: height * pointsPerEx,
    descent: -verticalAlign * pointsPerEx,
  };
}

function typesetWithin(tex: string, display: boolean): Typeset | null {
  if (tex.length > LONGEST_TEX) return null;
  try {
    const svg = typeset(tex, display);
    const [opening = ''] = /^<svg[^>]*>/.exec(svg) ?? [];
    const exOf = (name: string) => Number(new RegExp(`${name}[=:] ?"?(-?[\\d.]+)ex`).exec(opening)?.[1] ?? 0);
    const width = exOf(' width');
    const height = exOf(' height');
    if (width === 0 || width > WIDEST_EX || height > TALLEST_EX || width * height > LARGEST_EX2) return null;
    if (svg.length > LONGEST_SVG || /data-mjx-error|merror/.test(svg) || NO_COLOR.test(svg)) return null;
    // Styles could load and move things as well. Only words of other alphabets need one.
    const drawing = svg
      .slice(opening.length)
      .replace(/ style="(stroke-width): (\d+);"/g, ' $1="$2"')
      .replace(/ style="(?!font-family: serif;")[^"]*"/g, '')
      .replace(/ class="mjx-(\w+)"/g, (_, line) => ` fill="none" stroke-width="70"${LINES.get(line) ?? ''}`);
    const xml = opening.replace(/ (?:width|height|style)="[^"]*"/g, '') + drawing;
    return { xml, width, height, verticalAlign: exOf('vertical-align') };
  } catch {
    return null;
  }
}
