import { trf } from '#/i18n/lookup';

/** Puts a sentence of rules that are shared with the service into the app's language. */
export const say: typeof trf = (template, values) => trf(template, values);
