/*
 * Reads a formula from left to right at one shared position, which take and readArgument both move
 * on. Arrows are tried first, since their signs would otherwise be copied one by one.
 */
import { writeSub, writeSup } from './scripts';
import { readArgument, type TexReader } from './tex-reader';
import { REACTION_ARROWS } from './tex-symbols';

/**
 * Both parts may be missing, so this can match nothing; from "SO4^2-" it takes "2-".
 */
const CHARGE = /\d*[+-]?/y;
const DIGITS = /\d+/y;

/** A chemical formula, such as "2H2 + O2 -> 2H2O", in plain characters. */
export function chemistry(source: string): string {
  const reader: TexReader = { tex: source.replace(/\s+/g, ' ').trim(), at: 0 };
  const { tex } = reader;
  const take = (pattern: RegExp) => {
    pattern.lastIndex = reader.at;
    const found = pattern.exec(tex)?.[0] ?? '';
    reader.at += found.length;
    return found;
  };

  let text = '';
  while (reader.at < tex.length) {
    const { at } = reader;
    const arrow = REACTION_ARROWS.find(([signs]) => tex.startsWith(signs, at));
    const character = tex.charAt(at);
    const before = tex.charAt(at - 1);
    if (arrow) {
      reader.at += arrow[0].length;
      text += arrow[1];
    } else if (/\d/.test(character) && /[A-Za-z)\]]/.test(before)) {
      // Digits after a letter or bracket are lowered, as in O2; the first 2 of "2H2" follows
      // neither and stays.
      text += writeSub(take(DIGITS));
    } else if (
      /[+-]/.test(character) &&
      /[A-Za-z\d)\]]/.test(before) &&
      /^$|[\s)\]}]/.test(tex.charAt(at + 1))
    ) {
      reader.at += 1;
      text += writeSup(character);
    } else {
      reader.at += 1;
      if (character === '^')
        text += writeSup(tex.charAt(at + 1) === '{' ? readArgument(reader) : take(CHARGE));
      else if (character === '_') text += writeSub(readArgument(reader));
      else text += character;
    }
  }
  return text;
}
