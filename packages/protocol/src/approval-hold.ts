// Which approvals are confirmed by pressing and holding: whatever destroys something outside the cloud workspaces.

import { type ApprovalWhat, DESTRUCTIVE_WHAT_IDS } from './approval-what';
import { deleteOperands } from './command-line';

/** Under this folder the assistant's cloud instance keeps its workspaces. */
export const CLOUD_WORKSPACE_ROOT = '/opt/data/workspaces';

const DESTRUCTIVE: ReadonlySet<string> = new Set(DESTRUCTIVE_WHAT_IDS);

/** "on your computer", "on the Mac", "on Anna's laptop", "on build node": up to 60 characters name the computer. */
const ON_A_COMPUTER =
  /\b(?:mac|macbook|pc|laptop|desktop|computer|node)(?=\.?(?:\s|$))(?<=(?:^|[\s.])on [^.\r\n]{1,60}(?:['’]s (?:mac|pc|laptop|computer))?)/i;

export interface HoldInput {
  kind?: string | null;
  autoKey?: string | null;
  what?: ApprovalWhat | null;
  command?: string | null;
  description?: string | null;
}

export function approvalNeedsHold({ kind, autoKey, what, ...texts }: HoldInput): boolean {
  const command = texts.command ?? '';
  const description = texts.description ?? '';
  const destroys =
    kind === 'destructive' ||
    autoKey === 'destructive' ||
    (what && DESTRUCTIVE.has(what.id)) ||
    (kind === 'deletion' && /\b(?:rm|rmdir|unlink|del)\b|delete|remove/i.test(`${command} ${description}`));
  if (!destroys) return false;
  if (runsOnComputer(withoutCommand(description))) return true;
  return !deleteOperands(command)?.every(isWorkspacePath);
}

/** A description may go on with the command itself, after a line break and "$ ". */
export function withoutCommand(description: string): string {
  const end = description.indexOf('\n$ ');
  return end < 0 ? description : description.slice(0, end);
}

const runsOnComputer = (text: string) => ON_A_COMPUTER.test(text) || /^computer control\b/i.test(text);

function isWorkspacePath(operand: string): boolean {
  const path = operand.trim();
  if (!path || /[$`~\\]/.test(path) || path.split('/').includes('..')) return false;
  return (
    !path.startsWith('/') || path === CLOUD_WORKSPACE_ROOT || path.startsWith(`${CLOUD_WORKSPACE_ROOT}/`)
  );
}
