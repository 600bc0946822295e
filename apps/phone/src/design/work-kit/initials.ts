import { currentLocale } from '#/i18n/lookup';

/** The first letters of a name's first two words. */
export const initialsOf = (name: string) =>
  name
    .split(/\s+/)
    .filter(Boolean)
    .slice(0, 2)
    .map(([first = '']) => first.toLocaleUpperCase(currentLocale()))
    .join('') || '?';
