import { lookupIn } from './feature-texts';
import { deviceLocale } from './locale';

/** The words of voice input, in the app's own language. */
export const dt = lookupIn('dictation', deviceLocale);
