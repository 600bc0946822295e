/*
 * Writes a chart's data as CSV, with CRLF between lines. linesOf picks rows of plain texts by
 * chart type, and `cell` then escapes each of them. Units go into the headings so that the numbers
 * stay bare, except in a histogram, whose bin labels carry the unit.
 */
import type { ChartSpec } from '@ruvo/protocol/charts/chart-spec';
import { type ChartWords, chartTable, headingOf, shownSeries } from './chart-texts';
import { chartUnitFormat, type NumberFormat } from './number-formats';

/** Spreadsheets run a cell that begins like a formula; only a whole number may begin with "-". */
const FORMULA = /^[=+@]|^-(?!(?:\d+\.?\d*|\.\d+)(?:e[+-]?\d+)?$)/i;

function cell(text: string): string {
  // The apostrophe must come before the quoting, to stand inside the quotes: =a,b becomes "'=a,b".
  const safe = FORMULA.test(text) ? `'${text}` : text;
  return /[",\r\n]/.test(safe) ? `"${safe.replaceAll('"', '""')}"` : safe;
}

/** The chart's data for a spreadsheet. `format` writes numbers without the unit. */
export function chartCsv(spec: ChartSpec, format: NumberFormat, words: ChartWords = {}): string {
  return linesOf(spec, format, words)
    .map((line) => line.map(cell).join(','))
    .join('\r\n');
}

function linesOf(spec: ChartSpec, format: NumberFormat, words: ChartWords): string[][] {
  const { type, series, labels = [] } = spec;
  const unit = spec.unit?.trim();
  // Without a heading only "(kg)" is left, and trimStart drops the space before it.
  const withUnit = (heading: string) => (unit ? `${heading} (${unit})`.trimStart() : heading);
  if (type === 'histogram') {
    const { columns, rows } = chartTable(spec, chartUnitFormat(unit, format), words);
    return [columns, ...rows];
  }
  if (type === 'scatter') {
    const named = series.length > 1;
    // Only the headings come from the table; its cells are formatted, while the rows below keep
    // every digit.
    const { columns } = chartTable(spec, format, words);
    return [
      [...columns.slice(0, -1), withUnit(columns.at(-1)!)],
      ...series.flatMap(({ name, x = [], y = [] }, which) =>
        x.map((value, i) => [
          ...(named ? [name ?? (words.seriesName ?? String)(which + 1)] : []),
          String(value),
          String(y[i] ?? ''),
        ]),
      ),
    ];
  }
  const shown = shownSeries(spec);
  return [
    [spec.x_label ?? '', ...shown.map((_, which) => withUnit(headingOf(spec, which, words)))],
    ...labels.map((label, i) => [label, ...shown.map(({ values }) => String(values?.[i] ?? ''))]),
  ];
}
