/** The text on one line: every run of white space becomes a single blank, with none at the ends. */
export const oneLine = (text: string) => text.replace(/\s+/g, ' ').trim();
