// The curve of an item in the plane, whatever its kind.

import type { GraphItem } from '@ruvo/protocol/learning/graph-spec';
import type { ReadyItem } from './graph-formulas';
import type { Curve } from './trace';

export type Sliders = Readonly<Record<string, number>>;

export interface ItemCurve {
  /**
   * Gives places in the plane's own coordinates, whereas `trace` measures gaps in points of the
   * screen.
   */
  at: Curve;
  /**
   * The range of what `at` takes: x, t, or an angle in radians, depending on the kind.
   */
  from: number;
  to: number;
  steps: number;
}

const TURN = 2 * Math.PI;
const MOST_STEPS = 3000;

/** `across` is what is shown of the x axis, and `steps` how finely it is read. */
export function curveOf(
  item: GraphItem,
  { formulas }: ReadyItem,
  sliders: Sliders,
  across: readonly [number, number],
  steps: number,
): ItemCurve | null {
  if (item.kind === 'fn' || item.kind === 'ineq') {
    const [low, high] = (item.kind === 'fn' && item.domain) || across;
    const [from, to] = [Math.max(low, across[0]), Math.min(high, across[1])];
    // A domain of 6 to 9 seen across -5 to 5 gives from 6, to 5: nothing to draw. NaN bounds end
    // here too.
    if (!(from < to)) return null;
    // A copy, so that `at` can write x on each call without touching the caller's sliders; a
    // slider named x is overridden.
    const variables = { ...sliders, x: 0 };
    const at = (x: number) => {
      variables.x = x;
      return { x, y: formulas['expr']!(variables) };
    };
    return { at, from, to, steps };
  }
  if (item.kind === 'param') {
    const variables = { ...sliders, t: 0 };
    const at = (t: number) => {
      variables.t = t;
      return { x: formulas['x']!(variables), y: formulas['y']!(variables) };
    };
    return { at, from: item.t[0], to: item.t[1], steps: 2 * steps };
  }
  if (item.kind === 'polar') {
    const [from, to] = item.theta ?? [0, TURN];
    // The formula may call its angle theta or t.
    const variables = { ...sliders, theta: 0, t: 0 };
    const at = (angle: number) => {
      variables.theta = angle;
      variables.t = angle;
      const r = formulas['r']!(variables);
      return { x: r * Math.cos(angle), y: r * Math.sin(angle) };
    };
    // Longer spirals get more steps: with 400, two turns take 800, while ten would take 4000 and
    // stop at 3000. Less than a turn still gets all 400.
    return { at, from, to, steps: Math.min(Math.ceil(steps * Math.max(1, (to - from) / TURN)), MOST_STEPS) };
  }
  return null;
}

/** Where a point item stands. */
export function pointOf(item: GraphItem & { kind: 'point' }, { formulas }: ReadyItem, sliders: Sliders) {
  const coordinate = (member: 'x' | 'y') => {
    const given = item[member];
    // Tested by type, so that a given 0 counts as a coordinate.
    return typeof given === 'number' ? given : formulas[member]!(sliders);
  };
  return { x: coordinate('x'), y: coordinate('y') };
}
