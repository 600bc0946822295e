/** What emoji and joined scripts are made of is no hiding place: "👩‍💻" and "می‌خواهم" stay whole. */
const JOINERS =
  '(?<=[\\u0600-\\u0DFF])[\\u200C\\u200D](?=[\\u0600-\\u0DFF])' +
  '|(?<=\\p{Extended_Pictographic})\\uFE0F' +
  '|(?<=[\\p{Extended_Pictographic}\\p{Emoji_Modifier}\\uFE0F])\\u200D(?=\\p{Extended_Pictographic})';

/** Blanks, and marks of annotations, that Unicode doesn't count among the invisible. */
const BLANKS = '\\u2800\\uFFF9-\\uFFFB\\u{1D159}';

/** They can't be seen, or show a text in another order than it runs in. */
const HIDDEN = new RegExp(
  `(?![\\n\\t]|${JOINERS})[\\p{Cc}\\p{Default_Ignorable_Code_Point}\\u2028\\u2029${BLANKS}]`,
  'gu',
);

const spelledOut = (hidden: string) =>
  `[U+${hidden.codePointAt(0)!.toString(16).toUpperCase().padStart(4, '0')}]`;

/** A text as somebody must see it who decides about it: with its hidden characters spelled out. */
export const shownText = (text: string) => text.replace(/\r\n/g, '\n').replace(HIDDEN, spelledOut);

/** A command as somebody who is asked to allow it must see it. Blank lines push none of it out of sight. */
export const shownCommand = (command: string) =>
  shownText(command)
    .replace(/\n(?:[^\S\n]*\n){2,}/g, '\n\n')
    .trim();
