/** A Turkish "i" becomes another letter than an English one. */
export const capitalized = (text: string, locale = 'en'): string =>
  text.charAt(0).toLocaleUpperCase(locale) + text.slice(1);
