import { tr, trf } from '#/i18n/lookup';

/** What is said of an answer comes in English. These sentences hold a part that differs: another one, a sign or a unit. */
const WITH_REASON = "Couldn't read your answer: {reason}";
const WITH_PART = [
  '“{text}” doesn’t fit here.',
  'The “{text}” is never closed.',
  '“{text}” needs something before it.',
  '“{text}” takes one value.',
  '“{text}” takes 2 values.',
  '“{text}” is neither a variable nor a function here.',
  'Check your units: the answer is in {unit}.',
];

/** The same in the reader's language. */
export function feedbackText(said: string): string {
  const [, right, n] = /^(\d+) of (\d+) in the right place\.$/.exec(said) ?? [];
  if (n) return trf('{right} of {n} in the right place.', { right: Number(right), n: Number(n) });
  const reason = partIn(said, WITH_REASON);
  if (reason) return trf(WITH_REASON, { reason: feedbackText(reason) });
  for (const sentence of WITH_PART) {
    const part = partIn(said, sentence);
    if (part) return trf(sentence, { text: part, unit: part });
  }
  return tr(said);
}

function partIn(said: string, sentence: string): string | undefined {
  const [before = '', after = ''] = sentence.split(/\{\w+\}/);
  const isIt = said.startsWith(before) && said.endsWith(after) && said.length > before.length + after.length;
  return isIt ? said.slice(before.length, said.length - after.length) : undefined;
}
