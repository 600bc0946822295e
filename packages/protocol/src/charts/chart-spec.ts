// The chart of a "chart" block in an answer, and of a live card.

import { z } from 'zod';

export const CHART_LANG = 'chart';

export const CHART_LIMITS = {
  series: 8,
  labels: 100,
  /** Entries of one series' `values`. */
  values: 500,
  /** Entries of one series' `x` and of its `y`. */
  points: 2000,
  pieSlices: 12,
  bins: 30,
} as const;

export const CHART_TYPES = ['bar', 'barh', 'line', 'area', 'pie', 'scatter', 'histogram'] as const;
export type ChartType = (typeof CHART_TYPES)[number];

export const ChartSeries = z.object({
  name: z.string().max(80).optional(),
  /** One for each label; null is a gap. */
  values: z.array(z.number().nullable()).max(CHART_LIMITS.values).optional(),
  x: z.array(z.number()).max(CHART_LIMITS.points).optional(),
  y: z.array(z.number()).max(CHART_LIMITS.points).optional(),
  color: z.string().max(32).optional(),
});
export type ChartSeries = z.infer<typeof ChartSeries>;

export const ChartSpec = z
  .object({
    version: z.literal(1).default(1),
    type: z.enum(CHART_TYPES).default('bar'),
    title: z.string().max(120).optional(),
    labels: z.array(z.string().max(60)).max(CHART_LIMITS.labels).optional(),
    series: z.array(ChartSeries).min(1).max(CHART_LIMITS.series),
    x_label: z.string().max(80).optional(),
    y_label: z.string().max(80).optional(),
    stacked: z.boolean().optional(),
    unit: z.string().max(16).optional(),
    caption: z.string().max(200).optional(),
    bins: z.int().min(2).max(CHART_LIMITS.bins).optional(),
  })
  .superRefine(({ type, series }, { addIssue }) => {
    const refuse = (message: string, ...path: (string | number)[]) =>
      addIssue({ code: 'custom', path: ['series', ...path], message });

    for (const [index, { values, x, y }] of series.entries()) {
      if (type === 'scatter') {
        if (!x?.length || x.length !== y?.length) {
          refuse('a scatter series needs x and y lists of the same length', index);
        }
      } else if (!values?.length) refuse('values must be a non-empty list of numbers', index, 'values');
    }
    const isNumber = (value: number | null) => value !== null;
    if (type !== 'scatter' && !series.some(({ values }) => values?.some(isNumber))) {
      refuse('the chart needs at least one number');
    }
    if (type !== 'pie') return;
    const slices = series[0]?.values ?? [];
    if (slices.some((value) => (value ?? 0) < 0)) refuse('pie values must not be negative', 0, 'values');
    else if (!slices.some((value) => (value ?? 0) > 0)) {
      refuse('a pie needs at least one value above 0', 0, 'values');
    }
  });
export type ChartSpec = z.infer<typeof ChartSpec>;
