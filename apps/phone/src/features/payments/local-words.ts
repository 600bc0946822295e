import type { Values } from '@ruvo/protocol/values/fill';
import { inOnePiece } from '#/i18n/in-one-piece';
import { currentLocale, trf } from '#/i18n/lookup';
import { pt } from '#/i18n/payment-texts';

const inPieces = (values: Values) =>
  Object.fromEntries(
    Object.entries(values).map(([name, value]) => [
      name,
      typeof value === 'number' ? value : inOnePiece(value),
    ]),
  );

/** Puts something about a payment into words of the app's language. */
export const sayOfPayment: typeof trf = (template, values) => trf(template, inPieces(values));

/** The payments' own texts in the same language, so that no card speaks two. */
export const localWords: typeof pt = (key, values = {}, locale = currentLocale()) =>
  pt(key, inPieces(values), locale);
