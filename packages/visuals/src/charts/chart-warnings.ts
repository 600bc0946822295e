/**
 * Puts into English what was changed to draw a chart. Each code has its own fields and a template
 * in TEXTS, which chartWarningText fills in by field name.
 */
export type ChartWarning =
  | { code: 'unknownType'; type: string }
  | { code: 'seriesCut' | 'pointsCut' | 'labelsCut' | 'slicesMerged'; n: number }
  | { code: 'pieOneSeries' | 'valuesText' }
  | { code: 'pointsDropped'; where: string; n: number }
  | { code: 'gaps'; labels: string };

/**
 * The Record type demands a text for each code. A placeholder must be spelled like its field, or
 * "undefined" is printed in its place.
 */
const TEXTS: Record<ChartWarning['code'], string> = {
  unknownType: 'Unknown chart type "{type}", drawn as a bar chart.',
  seriesCut: 'Only the first {n} series are shown.',
  pieOneSeries: 'A pie chart shows one series; the others were left out.',
  pointsDropped: '{where}: {n} point(s) without numbers were left out.',
  pointsCut: 'Only the first {n} points are shown.',
  valuesText: 'Values were written as text.',
  gaps: 'Not a number, left as a gap: {labels}.',
  labelsCut: 'Only the first {n} values are shown.',
  slicesMerged: 'Slices past {n} were merged into one.',
};

/** What had to be changed to draw a chart, in English. */
export const chartWarningText = ({ code, ...fields }: ChartWarning): string =>
  TEXTS[code].replace(/\{(\w+)\}/g, (_, name: string) => String((fields as Record<string, unknown>)[name]));
