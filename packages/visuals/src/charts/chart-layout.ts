// Finds the room for labels around a chart's plot, and which of them fit.

import type { ChartSpec } from '@ruvo/protocol/charts/chart-spec';
import { clipText } from '@ruvo/protocol/values/clip-text';
import { niceTicks } from '../axes/nice-ticks';
import type { ChartSize } from './build-chart';
import type { Band, CategoryLabel, Plot } from './chart-model';
import { round } from './shapes';

/** About the width of one character of a label. */
export const CHARACTER = 6.6;
const TOP = 12;
const RIGHT = 8;
/** Between labels side by side. */
const APART = 8;
/** For the caption of an axis. */
const CAPTION = 16;
const LEAST_LEFT = 28;
const LABELS_BELOW = 22;
const LONGEST_LABEL = 60;
const LEAST_PLOT = 10;

/** Labels that stand at an angle since they would touch each other. */
const TILTED = { degrees: -35, longest: 16, mostRoom: 90, apart: 18 };

const TILT = (-TILTED.degrees * Math.PI) / 180;

const X_TICK_ROOM = 80;
const X_MARGIN = 0.06;

interface Layout {
  plot: Plot;
  gutter: { left: number; bottom: number };
  /** How the category labels stand. */
  labels: { longest: number; every: number; tilted: boolean };
  /** The x axis of a scatter chart. */
  across: { lo: number; hi: number; ticks: number[] } | null;
}

const longestOf = (texts: string[]) => texts.reduce((most, { length }) => Math.max(most, length), 0);

export function layOut(spec: ChartSpec, { width, height }: ChartSize, tickLabels: string[]): Layout {
  const { type, labels = [], x_label, y_label } = spec;
  const besideCaption = y_label ? CAPTION : 0;
  const belowCaption = x_label ? CAPTION : 0;
  const flat = { longest: LONGEST_LABEL, every: 1, tilted: false };
  const within = (
    left: number,
    below: number,
    right: number,
    fit = flat,
    across: Layout['across'] = null,
  ) => {
    const bottom = below + belowCaption;
    const plot = {
      x: left,
      y: TOP,
      w: Math.max(LEAST_PLOT, width - left - right),
      h: Math.max(LEAST_PLOT, height - TOP - bottom),
    };
    return { plot, gutter: { left, bottom }, labels: fit, across };
  };

  if (type === 'barh') {
    const needed = longestOf(labels) * CHARACTER;
    const most = 0.4 * width;
    const left = Math.max(LEAST_LEFT, Math.min(most, needed + 10)) + besideCaption;
    const longest = needed > most ? Math.max(3, Math.floor((most - 10) / CHARACTER)) : LONGEST_LABEL;
    const overhang = Math.max(0, ((tickLabels.at(-1)?.length ?? 0) * CHARACTER) / 2 - RIGHT);
    return within(left, LABELS_BELOW, RIGHT + overhang, { ...flat, longest });
  }
  const left = Math.max(LEAST_LEFT, longestOf(tickLabels) * CHARACTER + 10) + besideCaption;
  if (type === 'scatter') return within(left, LABELS_BELOW, RIGHT, flat, xAxis(spec, width - left));

  const room = width - left - RIGHT;
  const share = room / Math.max(1, labels.length);
  const needed = labels.reduce((sum, { length }) => sum + length * CHARACTER + APART, 0);
  if (needed <= room && !touch(labels, share, left)) return within(left, LABELS_BELOW, RIGHT);
  const length = Math.min(longestOf(labels), TILTED.longest) * CHARACTER;
  const depth = length * Math.sin(TILT);
  return within(left, Math.min(TILTED.mostRoom, depth + LABELS_BELOW), RIGHT, {
    longest: TILTED.longest,
    every: Math.max(1, Math.ceil(TILTED.apart / share)),
    tilted: true,
  });
}

/** Whether one of the labels, each in the middle of its `share`, reaches into the next or out of the picture. */
function touch(labels: string[], share: number, left: number): boolean {
  const halves = labels.map(({ length }) => (length * CHARACTER) / 2);
  const isCut = halves[0]! > left + share / 2 || halves.at(-1)! > RIGHT + share / 2;
  return isCut || halves.some((half, i) => i > 0 && half + halves[i - 1]! > share);
}

function xAxis({ series }: ChartSpec, room: number): Layout['across'] {
  const values = series.flatMap(({ x = [] }) => x);
  const least = values.length > 0 ? values.reduce((a, b) => Math.min(a, b)) : 0;
  const most = values.length > 0 ? values.reduce((a, b) => Math.max(a, b)) : 1;
  const margin = X_MARGIN * (most - least) || 1;
  const [lo, hi] = [least - margin, most + margin];
  return { lo, hi, ticks: niceTicks(lo, hi, Math.max(2, Math.floor(room / X_TICK_ROOM))).values };
}

/** Equal parts of the category axis, not rounded yet. */
export function bandsOf({ type, labels = [] }: ChartSpec, plot: Plot): Band[] {
  const [start, length] = type === 'barh' ? [plot.y, plot.h] : [plot.x, plot.w];
  const width = length / Math.max(1, labels.length);
  return labels.map((_, index) => ({
    index,
    x0: start + index * width,
    x1: start + (index + 1) * width,
    center: start + (index + 0.5) * width,
  }));
}

export function categoryLabelsOf(
  { type, labels = [] }: ChartSpec,
  { plot, labels: { longest, every, tilted } }: Layout,
  bands: Band[],
): CategoryLabel[] {
  const below = plot.y + plot.h;
  return bands
    .filter(({ index }) => index % every === 0)
    .map(({ index, center }) => {
      // A tilted label runs to the left: the first ones end sooner, or they would leave the picture.
      const fitting = tilted ? Math.floor((center + 3) / (CHARACTER * Math.cos(TILT))) : longest;
      const text = clipText(labels[index]!, Math.max(3, Math.min(longest, fitting)));
      if (type === 'barh') {
        return { index, text, x: round(plot.x - 8), y: round(center + 4), anchor: 'end', rotate: 0 };
      }
      return tilted
        ? { index, text, x: round(center + 3), y: round(below + 12), anchor: 'end', rotate: TILTED.degrees }
        : { index, text, x: round(center), y: round(below + 16), anchor: 'middle', rotate: 0 };
    });
}
