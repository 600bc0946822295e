// How wide a text is, without drawing it: for what is laid out by whether its words fit.

/** Of letters, as shares of the font's size. */
const LETTERS: readonly [RegExp, number][] = [
  [/\p{Mn}/u, 0],
  [/[iıjlії.,:·’']/, 0.27],
  [/[frtI-]/, 0.38],
  [/[\u1100-\u11FF\u2E80-\uFFEF]/, 1],
  [/[mwMWжмшщюыЖМШЩЮЫ]/, 0.88],
  [/[фДИЙЛНОПФЦЧ]/, 0.74],
  [/[бийнопрцчъ]/, 0.63],
  [/[гзкстухэє]/, 0.52],
  [/\p{Lu}/u, 0.66],
];
const ANY_LETTER = 0.57;

/** Thai, Chinese and Japanese put no blanks between words, and may go on below anywhere. */
export const UNSPACED = /[\u0E00-\u0EFF\u2E80-\u9FFF]/;

const known = new Map<string, number>();

function letterWidth(letter: string): number {
  const width = known.get(letter) ?? LETTERS.find(([kind]) => kind.test(letter))?.[1] ?? ANY_LETTER;
  known.set(letter, width);
  return width;
}

/** About how wide a text is on one line. */
export function textWidth(text: string, fontSize: number): number {
  let width = 0;
  for (const letter of text) width += letterWidth(letter);
  return width * fontSize;
}

/** Whether a text has room on so many lines, without breaking a word. */
export function fitsLines(text: string, fontSize: number, width: number, lines: number): boolean {
  if (UNSPACED.test(text)) return textWidth(text, fontSize) <= lines * width;
  let taken = 0;
  let line = '';
  for (const word of text.split(/\s+/)) {
    if (textWidth(word, fontSize) > width) return false;
    const longer = `${line} ${word}`;
    const goesOn = taken > 0 && textWidth(longer, fontSize) <= width;
    if (!goesOn) taken += 1;
    line = goesOn ? longer : word;
  }
  return taken <= lines;
}
