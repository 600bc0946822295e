// Arrows, and what chemists write. Keyboards have neither "→" nor "⇌".

const BOTH = /<(?:-{1,3}|[=—–])>|[⇌⇄⇋↔⇔⟷⟺]/g;
const RIGHT = /(?:-{1,3}|={1,2}|[—–−])>|[⟶⇒⟹↦]/g;
const LEFT = /<--+|[⟵⇐]/g;

/** Each arrow as one sign. */
export const withArrows = (text: string): string =>
  text.replace(BOTH, '⇌').replace(RIGHT, '→').replace(LEFT, '←');

/** Arrows, and what else stands between two things and turns their meaning: "A ∪ B" isn't "A ∩ B". */
const linksIn = (text: string) => withArrows(text).replace(/[^←→⇌∩∪∧∨∈∉⊂⊃∥⊥]/g, '');

/** A reaction that goes both ways may be written with a plain arrow. Who writes none says nothing of a direction. */
export function hasOtherLinks(key: string, response: string): boolean {
  const [wanted, given] = [linksIn(key), linksIn(response)];
  return wanted !== '' && given !== '' && given !== wanted && given !== wanted.replaceAll('⇌', '→');
}

/** Such as "2 H₂", "SO₄²⁻" or "Ca(OH)2(aq)". */
const PART =
  /^\d*\s?(?:\(?\[?[A-Z][a-z]?[\d₀-₉]*(?:[)\]][\d₀-₉]*)?)+(?:\^?[\d⁰¹²³⁴-⁹]*[-+⁺⁻−])?(?:\s?\((?:s|l|g|aq)\))?[↑↓]?$/;
const WATER = /[·•∙⋅*]\s?(?=\d*\s?H[2₂]O)/;
const BEFORE_WATER = /(?<=[A-Za-z)\]][\d₀-₉]{0,3})\s?(?:[·•∙⋅*.×x]|\s)\s?(?=\d{1,2}\s?H[2₂]O)/gi;

function isReaction(text: string): boolean {
  const parts = withArrows(text).split(/\s*(?:[→⇌]|\s\+|\+\s)\s*/);
  const isChemistry = /[\d₀-₉]|\+.*[A-Z][a-z]|[A-Z][a-z].*\+/.test(text);
  return isChemistry && /[→⇌]/.test(withArrows(text)) && parts.every((part) => PART.test(part.trim()));
}

/** "NaOH + HCl → …" is "HCl + NaOH → …". */
export function inOneOrder(text: string): string {
  const sides = withArrows(text).split(/([→⇌])/);
  const sorted = (side: string) =>
    side
      .replace(/\s/g, '')
      .split(/\+(?=[\dA-Z([])/i)
      .sort()
      .join(' + ');
  return sides.length > 1 ? sides.map(sorted).join(' ').normalize('NFKC') : text;
}

const STATES = /\((?:s|l|g|aq)\)/g;

/** The response as it stands for this key: "2H2 + O2 = 2H2O" is a reaction, and "CuSO4 5H2O" holds water. */
export function asChemists(key: string, response: string): string {
  const reaction = response.replace(/(?<![<>=])=(?![<>=])/g, '→');
  // Who says more than was asked for, isn't wrong.
  const plainer = key.match(STATES) ? reaction : reaction.replace(STATES, '');
  const written = isReaction(key) ? plainer : response;
  return WATER.test(key) ? written.replace(BEFORE_WATER, '·') : written;
}
