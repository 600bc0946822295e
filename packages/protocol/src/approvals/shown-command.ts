/** What emoji and joined scripts are made of is no hiding place: "👩‍💻" and "می‌خواهم" stay whole. */
const JOINERS =
  '(?<=[\\u0600-\\u0DFF])[\\u200C\\u200D](?=[\\u0600-\\u0DFF])' +
  '|(?<=\\p{Extended_Pictographic})\\uFE0F' +
  '|(?<=[\\p{Extended_Pictographic}\\p{Emoji_Modifier}\\uFE0F])\\u200D(?=\\p{Extended_Pictographic})';

/** Blanks, marks of annotations, and places for pictures, that Unicode doesn't count among the invisible. */
const BLANKS = '\\u2800\\uFFF9-\\uFFFC\\u{1D159}';

const INVISIBLE = `\\p{Cc}\\p{Default_Ignorable_Code_Point}\\u2028\\u2029${BLANKS}`;

/** They can't be seen, or show a text in another order than it runs in. */
const HIDDEN = new RegExp(`(?![\\n\\t]|${JOINERS})[${INVISIBLE}]`, 'gu');

/** So much emptiness pushes what follows out of sight. */
const LONG_GAP = new RegExp(`[\\s${INVISIBLE}]{41,}`, 'gu');

/** No script needs as many signs on one letter. In browsers they would cover the lines above. */
const STACKED = /((?:[\p{Mn}\p{Me}][\u200C\u200D]?){4})(?:[\p{Mn}\p{Me}][\u200C\u200D]?)+/gu;

/** The whole text, with its hidden characters spelled out: for rules that judge it. */
export const spelledOut = (text: string) =>
  text
    .replace(/\r\n/g, '\n')
    .replace(HIDDEN, (hidden) => `[U+${hidden.codePointAt(0)!.toString(16).toUpperCase().padStart(4, '0')}]`);

/** "[2600 × ␣]" needs no translation. What stands on a line of its own stays there. */
const counted = (gap: string) => `${gap.includes('\n') ? '\n' : ' '}[${[...gap].length} × ␣] `;

/** A text as somebody must see it who decides about it: nothing in it is hidden, and no gap hides the rest. */
export const shownText = (text: string) =>
  spelledOut(text.trim().replace(LONG_GAP, counted)).replace(STACKED, '$1…');

const BLANK_LINES = /\n(?:[^\S\n]*\n){2,}/g;

/** A command as somebody who is asked to allow it must see it. Blank lines push none of it out of sight. */
export const shownCommand = (command: string) => shownText(command).replace(BLANK_LINES, '\n\n');

/** A text that goes out as its reader's own: nothing goes that they can't see, and no emptiness hides how it ends. */
export const asReadersOwn = (text: string) =>
  text.replace(HIDDEN, '').replace(LONG_GAP, counted).replace(BLANK_LINES, '\n\n');
