/*
 * Compares `tr` with a bare map look-up over every Arabic text, adding up lengths so that the
 * look-ups have a result.
 */
import { LANGUAGES } from '#/i18n/languages';
import { setLocale, tr } from '#/i18n/lookup';
import type { Bench } from '../../../scripts/bench-types';

const LOCALE = 'ar';

// Has to be done before `tr` is measured, or it would look up another language's texts.
await setLocale(LOCALE);
const language = await LANGUAGES.get(LOCALE)?.ui();
const texts = new Map(Object.entries(language?.texts() ?? {}));
const keys = [...texts.keys()];

export const benches: Bench[] = [
  {
    name: `a translation, for each of ${keys.length} texts`,
    limit: 3,
    baseline: () => {
      let length = 0;
      for (const key of keys) length += texts.get(key)?.length ?? 0;
      return length;
    },
    run: () => {
      let length = 0;
      for (const key of keys) length += tr(key).length;
      return length;
    },
  },
];
