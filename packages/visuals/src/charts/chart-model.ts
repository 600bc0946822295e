// What the chart builder says of a chart: where everything stands, in points of the drawing area.

import type { ChartType } from '@ruvo/protocol/charts/chart-spec';

interface Tick {
  value: number;
  label: string;
  /** Its x on a horizontal axis, else its y. */
  pos: number;
}

export interface CategoryLabel {
  index: number;
  text: string;
  x: number;
  y: number;
  anchor: 'end' | 'middle';
  /** Degrees about the anchor. */
  rotate: number;
}

export interface Bar {
  series: number;
  index: number;
  x: number;
  y: number;
  w: number;
  h: number;
  d: string;
}

export interface Dot {
  series: number;
  index: number;
  cx: number;
  cy: number;
}

/** The part of the category axis that belongs to one category. */
export interface Band {
  index: number;
  x0: number;
  x1: number;
  center: number;
}

/** Angles are in radians, clockwise from twelve o'clock, without the gaps between slices. */
interface Slice {
  index: number;
  a0: number;
  a1: number;
  d: string;
  share: number;
}

export interface Plot {
  x: number;
  y: number;
  w: number;
  h: number;
}

export interface ChartModel {
  type: ChartType;
  width: number;
  height: number;
  plot: Plot;
  /** The value axis runs left to right. */
  horizontal: boolean;
  valueTicks: Tick[];
  /** Of a scatter chart's x axis. */
  xTicks: Tick[];
  /** Where the value 0 lies, if it is shown. */
  zero: number | null;
  categoryLabels: CategoryLabel[];
  bars: Bar[];
  lines: { series: number; d: string }[];
  areas: { series: number; d: string }[];
  points: Dot[];
  /** The points that are drawn. */
  dots: Dot[];
  bands: Band[];
  slices: Slice[];
  pie: { cx: number; cy: number; r0: number; r1: number; total: number } | null;
  labelGutter: { left: number; bottom: number };
}
