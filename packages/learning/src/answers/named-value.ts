// "v = 5 m/s" only says whose value "5 m/s" is.

import { isCalled } from '@ruvo/visuals/expressions/tokens';

/** "x", "v_f", "ΔT", "f(2)", "f^-1(x)", "P(X = 2)". But "x(x - 3) = 0" is an equation. */
const NAME =
  /^\s*((?:delta )?\p{L}[\p{L}\p{M}\p{Nd}₀-₉_]{0,30})(?:'+|⁻¹|\^\(?-1\)?)?(\(-?[^()+*/-]*\))?\s*(?==(?!=))/iu;

/** The name that the text begins with, up to its "=", or nothing. "sin(x)" is none: "sin(x) = 1/2" asks for "x". */
export function nameIn(text: string): string {
  const [name = '', word = '', argument] = NAME.exec(text) ?? [];
  return argument && isCalled(word.toLowerCase()) ? '' : name;
}

export function withoutName(text: string): string {
  const name = nameIn(text);
  return name ? text.slice(name.length + 1).trim() : text;
}
