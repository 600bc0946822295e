// The formulas of a graph, made ready once for each spec.

import type { GraphItem, GraphSpec } from '@ruvo/protocol/learning/graph-spec';
import type { Evaluate } from '../expressions/compile';
import { ExprError } from '../expressions/expr';
import { readFormula } from '../expressions/read-formula';
import { stripFnLhs, stripPolarLhs } from './left-sides';

interface FormulaText {
  /** The item's member that holds it. */
  member: string;
  text: string;
  variables: string[];
}

/** The formulas of one item, with the variables that each may use. */
export function formulasOf(item: GraphItem, sliders: string[]): FormulaText[] {
  // A left side such as "f(x) =" is taken off first, so that only the expression is compiled.
  if (item.kind === 'fn' || item.kind === 'ineq') {
    return [{ member: 'expr', text: stripFnLhs(item.expr), variables: ['x', ...sliders] }];
  }
  if (item.kind === 'param') {
    const variables = ['t', ...sliders];
    return [
      { member: 'x', text: item.x, variables },
      { member: 'y', text: item.y, variables },
    ];
  }
  if (item.kind === 'polar') {
    // The angle may be written as "theta" or "t".
    return [{ member: 'r', text: stripPolarLhs(item.r), variables: ['theta', 't', ...sliders] }];
  }
  if (item.kind === 'point') {
    // A coordinate can be a plain number or a formula. Only text counts as a formula: x: 1 with y:
    // "a" gives one entry, for y.
    return (['x', 'y'] as const).flatMap((member) => {
      const text = item[member];
      return typeof text === 'string' ? [{ member, text, variables: sliders }] : [];
    });
  }
  return [];
}

/** An item's formulas by member, or what is wrong with one. */
export type ReadyItem = { formulas: Record<string, Evaluate>; error: string | null };

/**
 * Keyed by the spec object itself, and let go together with it. A spec must not be changed in
 * place, or its old formulas would stay in use.
 */
const ready = new WeakMap<GraphSpec, ReadyItem[]>();

/**
 * The result has one entry for each item, in the same order; callers pair the two by index. Only
 * the sliders' names matter here, not their values, so moving a slider compiles nothing again.
 */
export function readyItems(spec: GraphSpec): ReadyItem[] {
  const known = ready.get(spec);
  if (known) return known;
  const sliders = (spec.sliders ?? []).map(({ name }) => name);
  const items = spec.items.map((item) => readyItem(item, sliders));
  ready.set(spec, items);
  return items;
}

function readyItem(item: GraphItem, sliders: string[]): ReadyItem {
  try {
    const formulas = formulasOf(item, sliders).map(({ member, text, variables }) => [
      member,
      readFormula(text, variables),
    ]);
    return { formulas: Object.fromEntries(formulas), error: null };
  } catch (error) {
    // Only a fault in the formula becomes the item's error; anything else is thrown on. If one of
    // two formulas fails, neither is kept.
    if (error instanceof ExprError) return { formulas: {}, error: error.message };
    throw error;
  }
}
