/** In small letters, with one "i" for all: Turkish has "i" for "İ", where others add a second dot, and "ı" for "I". */
export const foldCase = (text: string): string => text.toLowerCase().replace(/i\u0307|ı/g, 'i');
