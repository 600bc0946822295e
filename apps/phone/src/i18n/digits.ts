// Arabic and Persian are read with digits of their own, if the device writes its dates so. Counts beside them do the same.

import type { Values } from '@ruvo/protocol/values/fill';
import { plainDigits } from '@ruvo/protocol/values/plain-digits';
import { dateLocale } from './locale';

let zero: string | undefined;

const zeroOfDates = () => {
  zero ??= findZero(dateLocale());
  return zero;
};

/** A formatter holds up a browser's start, so only these languages ask one. */
const findZero = (locale = '') =>
  /^(ar|fa)\b/i.test(locale) ? new Intl.NumberFormat(locale).format(0) : '0';

export const digitSystem = (): 'latn' | 'arab' | 'arabext' => SYSTEMS.get(zeroOfDates()) ?? 'latn';

const SYSTEMS = new Map<string, 'arab' | 'arabext'>([
  ['٠', 'arab'],
  ['۰', 'arabext'],
]);

const OWN_DIGIT = /[٠-٩۰-۹]/;

/** The texts of these languages are written with their own digits. Not every device writes those. */
export const inDeviceDigits = (text: string): string =>
  OWN_DIGIT.test(text) && zeroOfDates() === '0' ? plainDigits(text) : text;

export const inOwnDigits = (text: string): string =>
  zeroOfDates() === '0'
    ? text
    : text.replace(/[0-9]/g, (digit) => String.fromCharCode(zeroOfDates().charCodeAt(0) + Number(digit)));

/** What comes as a text may be a code, a version or an address, and stays as it is. */
export const withOwnDigits = (values: Values): Values =>
  zeroOfDates() === '0'
    ? values
    : Object.fromEntries(
        Object.entries(values).map(([name, value]) => [
          name,
          typeof value === 'number' ? inOwnDigits(String(value)) : value,
        ]),
      );
