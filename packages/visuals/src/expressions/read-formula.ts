// A formula from outside, in plain or in TeX notation, with the variables that it may use.

import { compile, type Evaluate, variablesOf } from './compile';
import { ExprError } from './expr';
import { latexToExpr, looksLikeLatex } from './latex-to-expr';
import { parse } from './parse';

/** Returns the formula, ready to use, or throws an ExprError. */
export function readFormula(formula: string, allowed: readonly string[]): Evaluate {
  const text = looksLikeLatex(formula) ? latexToExpr(formula) : formula;
  if (text.trim() === '') throw new ExprError('The formula is empty.', 0);
  const tree = parse(text, allowed);
  const stranger = variablesOf(tree).find((name) => !allowed.includes(name));
  if (stranger !== undefined) {
    throw new ExprError(
      `“${stranger}” is neither a variable nor a function here.`,
      Math.max(text.indexOf(stranger), 0),
    );
  }
  return compile(tree);
}

type TryCompile = { ok: true } | { ok: false; error: string };

/** Whether a formula can be used with these variables; if not, a sentence that says why. */
export function tryCompile(formula: string, allowed: readonly string[]): TryCompile {
  try {
    readFormula(formula, allowed);
    return { ok: true };
  } catch (error) {
    if (error instanceof ExprError) return { ok: false, error: error.message };
    throw error;
  }
}
