// Numbers, signs and single letters that HTML raises or lowers: without their tags "10<sup>6</sup>" would read "106".

import { inCharacters } from '../math/scripts';
import { SUBSCRIPTS, SUPERSCRIPTS } from '../math/tex-symbols';
import { decodeEntities } from './decode-entities';

const SCRIPTS = /<(sup|sub)>([^<>]{1,20})<\/\1>/gi;
const SCRIPT = new RegExp(`^${SCRIPTS.source}`, 'i');
const HAS_WORD = /\p{L}{2}/u;

/** A last one that hasn't come whole. */
export const HALF_SCRIPT = /<su[bp]>[^<>\n]{0,20}(?:<\/?[a-z]{0,3})?$/i;

/** The text with those in characters of their own. Words stay between their tags, as in "1<sup>st</sup>". */
export const withScripts = (html: string): string =>
  html.replace(SCRIPTS, (written, name: string, inside: string) => {
    const text = decodeEntities(inside);
    const characters = name.toLowerCase() === 'sup' ? SUPERSCRIPTS : SUBSCRIPTS;
    return (!HAS_WORD.test(text) && inCharacters(text, characters)) || written;
  });

/** The one with which the text begins. */
export function scriptIn(text: string): string | undefined {
  const [written] = SCRIPT.exec(text) ?? [];
  return written && withScripts(written) !== written ? written : undefined;
}
