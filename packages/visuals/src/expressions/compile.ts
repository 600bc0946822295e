import type { Expr } from './expr';
import { runOf } from './functions';

/** Gives a formula's value for these variables. It is not finite where the formula has none. */
export type Evaluate = (variables?: Readonly<Record<string, number>>) => number;

/** Turns a formula into nested functions: no code is made from text. */
export function compile(expr: Expr): Evaluate {
  if (expr.kind === 'number') return () => expr.value;
  if (expr.kind === 'variable') {
    const { name } = expr;
    return (variables) => {
      const value = variables?.[name];
      return typeof value === 'number' ? value : Number.NaN;
    };
  }
  const run = runOf(expr.name);
  const args = expr.args.map(compile);
  const [first, second] = args as [Evaluate, Evaluate];
  if (args.length === 1) return (variables) => run(first(variables));
  if (args.length === 2) return (variables) => run(first(variables), second(variables));
  return (variables) => run(...args.map((arg) => arg(variables)));
}

/** The names of a formula's variables, each once. */
export function variablesOf(expr: Expr): string[] {
  const names = new Set<string>();
  const visit = (part: Expr) => {
    if (part.kind === 'variable') names.add(part.name);
    if (part.kind === 'call') part.args.forEach(visit);
  };
  visit(expr);
  return [...names];
}
