import { isRtlLocale } from './lookup';

/** Within texts from the right, names, sizes and amounts fall apart unless they are marked as one. */
export const inOnePiece = (text: string) => (isRtlLocale() ? `\u2068${text}\u2069` : text);

/** Without a mark after it, the "$" of "CA$" would go to its other side there. */
export const withSignHeld = (amount: string) => (isRtlLocale() ? `${amount}\u200E` : amount);
