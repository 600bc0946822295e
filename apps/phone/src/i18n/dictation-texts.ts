import { lookupIn } from './feature-texts';
import { currentLocale } from './lookup';

/** The words of voice input, in the app's own language. */
export const dt = lookupIn('dictation', currentLocale);
