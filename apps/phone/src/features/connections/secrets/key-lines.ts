const MARK_OR_BLANK = /-----(BEGIN|END) [^-]*----- ?|(?<!:) /g;

/**
 * A field of one line turns the line breaks of a pasted key into blanks, and nothing could read it any more. The key itself
 * has blanks only in its headers, after a colon.
 */
export function withKeyLines(text: string): string {
  if (text.includes('\n')) return text;
  let isInKey = false;
  return text.replace(MARK_OR_BLANK, (part: string, mark?: string) => {
    if (mark) isInKey = mark === 'BEGIN';
    return mark || isInKey ? part.replace(/ $/, '\n') : part;
  });
}
