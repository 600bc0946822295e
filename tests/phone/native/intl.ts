// Dates, numbers and the order of words in many languages. Hermes borrows them from Android. Here Node.js lends
// them, and the app finds what Hermes offers and no more.
import type { IntlCall } from '../messages';
import { on, wait } from './host';

type Locales = IntlCall['locales'];
type ToData = (...values: unknown[]) => unknown[];

/**
 * Dates cross over as milliseconds, since JSON has no dates. No value means now, as with the real
 * format.
 */
const date: ToData = (value = Date.now()) => [Number(value)];
/**
 * This also turns a BigInt into something that JSON can carry.
 */
const number: ToData = (value) => [Number(value)];
const texts: ToData = (...values) => values.map(String);

/** The methods of each class, and what makes plain data of their arguments. */
const METHODS = {
  Collator: { compare: texts },
  DateTimeFormat: { format: date, formatToParts: date },
  NumberFormat: { format: number, formatToParts: number },
};

function ask(call: IntlCall) {
  const { result, error } = wait('intl', call);
  // Errors arrive as text and are thrown again on this side as RangeError, whatever they were over
  // there.
  if (error) throw new RangeError(error);
  return result;
}

/** A class that works with `new` and without, as all of `Intl` do. */
function classFor(name: IntlCall['name'], language: () => string) {
  // The language is asked for through a function, so each new formatter takes the one that is set
  // at that moment. Those made earlier keep theirs.
  function Format(locales: Locales = language(), options?: object) {
    const call = (method: string, values: unknown[] = []) => ask({ name, locales, options, method, values });
    // Asked right away and not when first needed, so that an unusable locale or option throws
    // where the formatter is made.
    const resolved = call('resolvedOptions') as object;
    const format: Record<string, unknown> = { resolvedOptions: () => ({ ...resolved }) };
    // Each method is a closure that needs no `this`, so the app may pass format or compare on by
    // itself, to sort for example. Every call stops the engine for one question to the process
    // outside.
    for (const [method, toData] of Object.entries<ToData>(METHODS[name]))
      format[method] = (...values: unknown[]) => call(method, toData(...values));
    // An object returned from a constructor takes the place of the one that `new` made, so both
    // ways of calling end here. The prototype keeps instanceof working.
    return Object.setPrototypeOf(format, Format.prototype);
  }
  // Takes one locale or a list and claims to support all of them, without asking outside.
  Format.supportedLocalesOf = (locales: string | string[]) => [locales].flat();
  return Format;
}

const DATE = { year: 'numeric', month: 'numeric', day: 'numeric' };
const TIME = { hour: 'numeric', minute: 'numeric', second: 'numeric' };

export function installIntl(phone: { language: string }) {
  let { language } = phone;
  // Defaults are read at each call, so toLocaleString and localeCompare follow a changed language
  // at once.
  on.language = (now) => {
    language = now.language;
  };
  const inWords = (name: IntlCall['name'], value: unknown, locales: Locales = language, options?: object) =>
    ask({ name, locales, options, method: 'format', values: [Number(value)] });
  // The usual fields count only when no option is given. With { weekday: 'long' } only that goes
  // out, without year, month and day. It returns a function and not an arrow, because `this` has
  // to be the date.
  const dated = (usual: object) =>
    function dateInWords(this: Date, locales?: Locales, options: object = {}) {
      return inWords('DateTimeFormat', this, locales, Object.keys(options).length > 0 ? options : usual);
    };

  define(globalThis, {
    Intl: {
      Collator: classFor('Collator', () => language),
      DateTimeFormat: classFor('DateTimeFormat', () => language),
      NumberFormat: classFor('NumberFormat', () => language),
      getCanonicalLocales: (locales: string | string[]) => [locales].flat(),
    },
  });
  define(Date.prototype, {
    toLocaleString: dated({ ...DATE, ...TIME }),
    toLocaleDateString: dated(DATE),
    toLocaleTimeString: dated(TIME),
  });
  define(Number.prototype, {
    toLocaleString(this: number, locales?: Locales, options?: object) {
      return inWords('NumberFormat', this, locales, options);
    },
  });
  define(String.prototype, {
    localeCompare(this: string, other: unknown, locales: Locales = language, options?: object) {
      const values = [String(this), String(other)];
      // Gives the collator's number. Sorting a long list this way costs one question outside for
      // each comparison.
      return ask({ name: 'Collator', locales, options, method: 'compare', values });
    },
    normalize(this: string, form?: string) {
      // Without a form the field drops out of the JSON, and the choice is left to the other side.
      return wait('normalize', { text: String(this), form }).text;
    },
  });
}

/** Adds members that can't be listed, like those of the engine. */
function define(owner: object, members: Record<string, unknown>) {
  for (const [name, value] of Object.entries(members))
    Object.defineProperty(owner, name, { value, configurable: true, writable: true });
}
