import { colors } from '#/design/theme';

const LANES = ['accent', 'info', 'warning', 'success'] as const;

/** The colour of a lane of history. From the fifth on they begin anew. */
export const branchColor = (lane: number): string => colors[LANES.at(lane % LANES.length) ?? 'accent'];
