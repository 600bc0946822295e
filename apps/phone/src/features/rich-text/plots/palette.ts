import { chartColor } from '@ruvo/visuals/charts/chart-color';
import { colors } from '#/design/theme';

/** The colours of series and curves. The accent and violet are hardly told apart in the dark, so others stand between. */
const palette = () => {
  const [violet, sky, mint, peach] = colors.prism;
  return [colors.accent, peach, mint, violet, sky] as string[];
};

/** Pies have more slices than there are colours. */
export const PALETTE_SIZE = 5;

/** The colour of a series or curve: the one that was asked for, else the next of the palette. */
export const plotColor = (index: number, wanted?: string): string =>
  chartColor(wanted) ?? palette()[index % PALETTE_SIZE]!;
