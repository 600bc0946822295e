// Finds for each settled approval the command that ran because of it: the step of that command then tells the answer,
// and the approval needs no card of its own.

import type { ToolStep, TurnApproval } from '@ruvo/client/transcript/turns';
import { oneLine } from '@ruvo/protocol/values/one-line';
import { changesInstructions } from './approval-words';

const FOLDABLE_STATES: ReadonlySet<TurnApproval['state']> = new Set([
  'approved',
  'always',
  'denied',
  'auto',
  'timer',
]);

/** Shorter commands are found in too many others. */
const TELLING_LENGTH = 4;

interface Candidate {
  id: string;
  command: string;
  /** The step's place in the turn. */
  place: number;
}

/** The step into which each approval is folded, by the approval's place in the turn. */
export function foldApprovals(
  approvals: readonly TurnApproval[],
  steps: readonly ToolStep[],
  isTerminal: (step: ToolStep) => boolean,
): Map<number, string> {
  const candidates = steps.flatMap((step, place): Candidate[] =>
    isTerminal(step) ? [{ id: step.id, command: callCommand(step), place }] : [],
  );
  const foldable = approvals.flatMap((approval, index) => (canFold(approval) ? [{ approval, index }] : []));
  const free = new Set(candidates);
  const folded = new Map<number, string>();
  const fold = (index: number, step: Candidate) => {
    free.delete(step);
    folded.set(index, step.id);
  };

  for (const { approval, index } of foldable) {
    const step = stepOf(approval, [...free]);
    if (step) fold(index, step);
  }
  const [only] = foldable;
  const [last] = free;
  if (foldable.length === 1 && candidates.length === 1 && only && last && plainCommandAsk(only.approval)) {
    fold(only.index, last);
  }

  const running = new Set(steps.filter(({ status }) => status === 'running').map(({ id }) => id));
  return new Map([...folded].filter(([, id]) => !running.has(id)));
}

/** Money, instructions and the questions of helpers keep their cards. */
export const canFold = (approval: TurnApproval) =>
  FOLDABLE_STATES.has(approval.state) &&
  !approval.helper &&
  !approval.cost &&
  !approval.overLimit &&
  !changesInstructions(approval);

function stepOf(approval: TurnApproval, free: Candidate[]): Candidate | undefined {
  const matches = free.filter(({ command }) => isAbout(approval, command));
  const { after } = approval;
  if (!after) return matches[0];
  const isAnchor = ({ place }: Candidate) => place === after.tools - 1;
  return (
    matches.find(isAnchor) ??
    matches.findLast(({ place }) => place < after.tools) ??
    matches[0] ??
    (plainCommandAsk(approval) ? free.find(isAnchor) : undefined)
  );
}

function isAbout(approval: TurnApproval, ran: string): boolean {
  const asked = normal(approval.command);
  if (!ran) return false;
  if (asked === ran) return true;
  if (asked.length >= TELLING_LENGTH && (asked.includes(ran) || ran.includes(asked))) return true;
  return ran.length >= TELLING_LENGTH && normal(approval.description).includes(ran);
}

/** The command that a step ran, as far as anything tells. */
export function callCommand({ args, preview }: Pick<ToolStep, 'args' | 'preview'>): string {
  const told = normal(args?.command) || normal(args?.cmd);
  return told || (preview?.endsWith('(…)') ? '' : normal(preview));
}

const TOOL_NAME = /^(?:browser|computer|mouse|keyboard|screen|web|mcp|vision|image|send|message)_/i;
const BEYOND_COMMANDS = /\b(?:cloud browser|browser|web page|form|as you|upload)\b/i;

/** Whether the approval asks about a plain shell command. */
export function plainCommandAsk({ autoKey, askKey, what, command, description }: TurnApproval): boolean {
  if (autoKey || askKey) return false;
  if (what && ['sendAsYou', 'upload', 'changeInstructions'].includes(what.id)) return false;
  return !TOOL_NAME.test(normal(command)) && !BEYOND_COMMANDS.test(normal(description));
}

const normal = (text: unknown) => (typeof text === 'string' ? oneLine(text) : '');
