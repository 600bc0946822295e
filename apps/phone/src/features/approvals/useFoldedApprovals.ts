import { describeTool } from '@ruvo/client/transcript/tool-descriptions';
import type { ToolStep, Turn } from '@ruvo/client/transcript/turns';
import { useMemo } from 'react';
import { approvalResultText } from './approval-results';
import { foldApprovals } from './fold-approvals';

interface FoldedApprovals {
  /** The step into which an approval was folded, by the approval's place in the turn. */
  folded: ReadonlyMap<number, string>;
  /** What became of a step's approval, by the step's id. */
  answered: ReadonlyMap<string, string>;
}

const NONE: FoldedApprovals = { folded: new Map(), answered: new Map() };

const isTerminal = ({ name, args, preview }: ToolStep) =>
  describeTool(name, args, preview).category === 'terminal';

export function useFoldedApprovals({ approvals, steps }: Turn): FoldedApprovals {
  return useMemo(() => {
    if (!approvals?.length) return NONE;
    const folded = foldApprovals(approvals, steps, isTerminal);
    const answered = new Map<string, string>();
    for (const [index, stepId] of folded) {
      const text = approvals[index] && approvalResultText(approvals[index]);
      if (text) answered.set(stepId, text);
    }
    return { folded, answered };
  }, [approvals, steps]);
}
