import { trf } from '#/i18n/lookup';

/** Puts a sentence of the organization's rules into the app's language. */
export const say: typeof trf = (template, values) => trf(template, values);
