import { isRtlLocale } from './lookup';

/** Within texts from the right, names, sizes and amounts fall apart unless they are marked as one. */
export const inOnePiece = (text: string) => (isRtlLocale() ? `\u2068${text}\u2069` : text);
