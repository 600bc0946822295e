import { oneLine } from '../values/one-line';

/** One line without the marks that would end its place in a line for the assistant, cut after so many characters. */
export const plainLabel = (text: string, max: number) =>
  [...oneLine(text.replace(/[\r\n\t"[\]]+/g, ' '))].slice(0, max).join('').trim();
