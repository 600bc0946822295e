// What a chart costs: with ten times the points, hardly more than ten times as much.

import type { Bench } from '../../../scripts/bench-types';
import { buildChart } from '../src/charts/build-chart';

const numbers = (count: number, scale: number) =>
  Array.from({ length: count }, (_, i) => scale * Math.sin(i * 12.9898));

const scatter = (count: number) => () =>
  buildChart(
    { version: 1, type: 'scatter', series: [{ x: numbers(count, 10), y: numbers(count, 7) }] },
    { width: 360, height: 220 },
  );

export const benches: Bench[] = [
  {
    name: 'the geometry of 2,000 points, to that of 200',
    limit: 12,
    baseline: scatter(200),
    run: scatter(2000),
  },
];
