// The interactive graph of a "graph" block in an answer, and of a live card.

import { z } from 'zod';

export const GRAPH_LANG = 'graph';

const Pair = z.tuple([z.number(), z.number()]);
const Formula = z.string().max(400);
const Coordinate = z.union([z.number(), z.string().max(200)]);

const color = z.string().max(32).optional();
const look = { color, label: z.string().max(80).optional() };

export const GraphItem = z.discriminatedUnion('kind', [
  z.object({
    kind: z.literal('fn'),
    expr: Formula,
    domain: Pair.optional(),
    dashed: z.boolean().optional(),
    ...look,
  }),
  z.object({ kind: z.literal('param'), x: Formula, y: Formula, t: Pair, ...look }),
  z.object({ kind: z.literal('polar'), r: Formula, theta: Pair.optional(), ...look }),
  z.object({ kind: z.literal('point'), x: Coordinate, y: Coordinate, ...look }),
  z.object({ kind: z.literal('segment'), from: Pair, to: Pair, ...look }),
  z.object({ kind: z.literal('vector'), from: Pair, to: Pair, ...look }),
  z.object({ kind: z.literal('ineq'), expr: Formula, op: z.enum(['<', '<=', '>', '>=']), color }),
  z.object({ kind: z.literal('vline'), x: z.number(), ...look }),
]);
export type GraphItem = z.infer<typeof GraphItem>;

export const GraphSlider = z.object({
  name: z.string().regex(/^[a-zA-Z]\w{0,11}$/),
  min: z.number(),
  max: z.number(),
  step: z.number().positive().optional(),
  value: z.number(),
});
export type GraphSlider = z.infer<typeof GraphSlider>;

export const GraphSpec = z.object({
  version: z.literal(1).default(1),
  title: z.string().max(120).optional(),
  /** What the graph shows of each axis, from low to high. */
  x: Pair.optional(),
  y: Pair.optional(),
  grid: z.boolean().optional(),
  axes: z.boolean().optional(),
  items: z.array(GraphItem).min(1).max(24),
  /** Numbers that the reader can change; formulas use them by name. */
  sliders: z.array(GraphSlider).max(8).optional(),
});
export type GraphSpec = z.infer<typeof GraphSpec>;
