import { colors } from '#/design/theme';
import { branchColor } from '#/features/live-cards/card/branch-color';
import type { Origin } from './resolved-lines';

const LANES: readonly (Origin | null)[] = ['ours', 'theirs', 'edit'];

/** The colour of a side of the merge, and of the lines that come from there. Null is for what comes from nowhere. */
export function originColor(origin: Origin | null): string {
  return origin ? branchColor(LANES.indexOf(origin)) : colors.borderStrong;
}
