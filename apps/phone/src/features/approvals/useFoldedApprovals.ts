import type { Turn } from '@ruvo/client/transcript/turns';

export interface FoldedApprovals {
  /** The step into which an approval was folded, by the approval's place in the turn. */
  folded: ReadonlyMap<number, string>;
  /** What became of a step's approval, by the step's id. */
  answered: ReadonlyMap<string, string>;
}

const NONE: FoldedApprovals = { folded: new Map(), answered: new Map() };

export const useFoldedApprovals = (_turn: Turn): FoldedApprovals => NONE;
