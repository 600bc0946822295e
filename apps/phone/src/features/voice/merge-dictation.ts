import { UNSPACED } from './unspaced';

/** Between two of these there is no blank. */
const CLOSE = new RegExp(`[${UNSPACED}、。，！？]`, 'u');

const isClose = (character = '') => CLOSE.test(character);

/** A draft with dictated words after it. */
export function mergeDictation(draft: string, dictated: string): string {
  const words = dictated.trim();
  if (!words || !draft) return draft || words;
  const needsBlank = !/\s$/.test(draft) && !(isClose(draft.at(-1)) && isClose(words[0]));
  return `${draft}${needsBlank ? ' ' : ''}${words}`;
}
