/** The text with every run of white space as one blank, and none around it. */
export const oneLine = (text: string) => text.replace(/\s+/g, ' ').trim();
