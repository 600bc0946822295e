/** A formula as a tree. Every operator is a call, too: "x + 1" calls "+". */
export type Expr =
  | { kind: 'number'; value: number }
  | { kind: 'variable'; name: string }
  | { kind: 'call'; name: string; args: Expr[] };

/** What is wrong with a formula, in a sentence for people, and the place in its text, counted from 0. */
export class ExprError extends Error {
  override name = 'ExprError';

  constructor(
    message: string,
    readonly position: number,
  ) {
    super(message);
  }
}
