// Which stars stand for themselves: "Kolleg*innen", "length*width", "5*3 = 15 and 4*x = 8", "(1+2)*(3+4)", "****4242".

/** Letters of languages with blanks between their words, and digits. Others set no blank beside a slanted word. */
const LETTERS = '\\w\\u00C0-\\u00D6\\u00D8-\\u00F6\\u00F8-\\u052F\\u1E00-\\u1FFF';
const LETTER = new RegExp(`[${LETTERS}²³¼-¾]`);
/** The star with which the word ends that goes on there. */
const WORD_END = new RegExp(`[^\\s*]+\\*(?![*(${LETTERS}])`, 'y');

/** A last word with a star in it: how it ends will tell what the star means. */
export const HALF_WORD = new RegExp(`(?<=[${LETTERS}²³¼-¾])\\*(?:[${LETTERS}][^\\s*()[\\]]*\\*?)?$`);

const LONGEST = 40;

const SHORT_MASK = /^(?:\s?\*{3}|-\*{2,3})-$|^-\*{3}\d$/;

/** Whether stars hide what isn't told: "****4242", "***-**-6789", "jo****n@example.com". */
const isMask = (stars: string, before: string, after: string) =>
  stars.length > 3 ? /\p{L}/u.test(before) === /\p{L}/u.test(after) : SHORT_MASK.test(before + stars + after);

/** The text, at its length, with a letter for each star that is none of its marks. */
export function withoutPlainStars(text: string): string {
  /** Where words began to be slanted. */
  let open = -1;
  return text.replace(/\*+/g, (stars, at: number) => {
    const [before, after] = [text.charAt(at - 1), text.charAt(at + stars.length)];
    if (stars !== '*') {
      if (isMask(stars, before, after)) return stars.replaceAll('*', 'a');
      // Three of them end what one has begun.
      if (stars.length > 2) open = -1;
      return stars;
    }
    if (LETTER.test(before) && LETTER.test(after)) {
      WORD_END.lastIndex = at + 1;
      const goesOn = WORD_END.test(text);
      // "go*es*" begins in the word, and "*un*happy" ends in it, but not "*dear Kolleg*innen*".
      const isMark = open < 0 ? goesOn : !goesOn && at - open < LONGEST && !/\s/.test(text.slice(open, at));
      if (isMark) open = open < 0 ? at : -1;
      return isMark ? stars : 'a';
    }
    if (/[\d)]/.test(before) && /[\w(]/.test(after)) return 'a';
    if (open >= 0 && /\S/.test(before)) open = -1;
    else if (/\S/.test(after)) open = at;
    return stars;
  });
}
