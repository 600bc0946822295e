// Equations that stand in a text without the signs that begin and end a formula.

/** Begins one of the environments that TeX knows for them. Its name is the first group. */
export const ENVIRONMENT =
  /\\begin\{((?:align|alignat|flalign|gather|multline|equation|eqnarray)\*?|aligned|alignedat|gathered|split|[dr]?cases|array|[bBpvV]?matrix)\}/
    .source;

/** Half of what begins one. */
export const HALF_ENVIRONMENT = /\\b[egin]{0,4}(?:\{[a-z]{0,9}\*?)?$/;

const LEFT_SIDE = /(?:^|\s)(?:[^\sa-z*`$\\]|[a-z](?![a-z])|\\[a-z]+(?![a-z])|[ \t])*=[ \t]*$/i;
const LONGEST = 60;

/** Where the equation begins that an environment goes on, such as "f(x) = \begin{cases}". */
export function equationStart(text: string, line: number, open: number): number {
  const from = Math.max(line, open - LONGEST);
  const [leftSide = ''] = LEFT_SIDE.exec(text.slice(from, open)) ?? [];
  return open - leftSide.trimStart().length;
}
