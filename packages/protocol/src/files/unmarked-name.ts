const MARKS = /[\u061C\u200E\u200F\u202A-\u202E\u2066-\u2069]/g;

/** Marks that turn a text's direction can make a program look like a picture: its name would seem to end in another way. */
export const unmarkedName = (name: string): string => name.replace(MARKS, '');
