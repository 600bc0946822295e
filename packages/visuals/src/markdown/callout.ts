/** The kinds of callout, with the titles that they have unless the text gives one. */
export const CALLOUT_TITLES = {
  NOTE: 'Note',
  TIP: 'Tip',
  IMPORTANT: 'Important',
  WARNING: 'Warning',
  CAUTION: 'Caution',
} as const;

export type CalloutKind = keyof typeof CALLOUT_TITLES;

export interface Callout {
  kind: CalloutKind;
  title: string;
  rest: string;
}

const OPENING = /^\s*\[!(note|tip|important|warning|caution)\][ \t]*(.*)\n?/i;

/** Reads the first paragraph of a quote, which a callout begins with its kind in brackets. */
export function calloutOf(text: string): Callout | null {
  const opening = OPENING.exec(text);
  if (!opening) return null;
  const kind = opening[1]?.toUpperCase() as CalloutKind;
  return { kind, title: opening[2]?.trim() || CALLOUT_TITLES[kind], rest: text.slice(opening[0].length) };
}
