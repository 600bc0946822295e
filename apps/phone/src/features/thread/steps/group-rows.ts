// Which of a group's steps have a row.

import { describeTool } from '@ruvo/client/transcript/tool-descriptions';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { isPlanCall } from '#/features/thread/plan/plan';
import type { GroupView } from './group-views';

const isQuiet = ({ name, args, preview }: ToolStep) => describeTool(name, args, preview).quiet;

/** The steps without the assistant's bookkeeping, unless there is nothing else. */
export function shownSteps(calls: ToolStep[]): ToolStep[] {
  const shown = calls.filter((call) => !isPlanCall(call) && !isQuiet(call));
  return shown.length > 0 ? shown : calls;
}

interface GroupRows {
  rows: ToolStep[];
  /** The rows lie folded under one line. */
  folded: boolean;
  /** How many earlier steps are out of sight. */
  hidden: number;
}

export function groupRows(
  steps: ToolStep[],
  settled: boolean,
  { opened, expanded, unfolded }: GroupView,
): GroupRows {
  const isOver = settled && steps.length > 1 && steps.every(({ status }) => status !== 'running');
  // What somebody opened while it went on stays as it is until they close it.
  const isRead = unfolded === null && (expanded || steps.some(({ id }) => id === opened));
  const folded = isOver && !isRead;
  if (folded || expanded) return { rows: steps, folded, hidden: 0 };
  // The newest step has a row, and so has the one that somebody is reading.
  const rows = steps.filter(({ id }, index) => index === steps.length - 1 || id === opened);
  return { rows, folded, hidden: steps.length - rows.length };
}

/** It has ended, but only the whole of its result tells whether it worked. */
export const isUnsure = ({ status, result }: ToolStep) => status === 'done' && result?.partial !== undefined;

/** A step that was stopped didn't fail. */
export const hasFailed = ({ status, stopped }: ToolStep) => status === 'failed' && !stopped;
