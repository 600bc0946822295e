// Which approvals are confirmed by pressing and holding: whatever destroys something outside the cloud workspaces.

import { kindsIn } from './approval-sensitivity';
import { type ApprovalWhat, DESTRUCTIVE_WHAT_IDS } from './approval-what';
import { deleteOperands, deleteTargets } from './command-line';

/** Under this folder the assistant's cloud instance keeps its workspaces. */
export const CLOUD_WORKSPACE_ROOT = '/opt/data/workspaces';

const DESTRUCTIVE: ReadonlySet<string> = new Set(DESTRUCTIVE_WHAT_IDS);

/**
 * "on your computer", "on the Mac", "on Anna's laptop" or "on build node". The pattern finds the last word first and
 * then looks back, at most 60 characters, for the "on" before it: so a long text full of "on" is read only once.
 */
const ON_A_COMPUTER =
  /\b(?:mac|macbook|pc|laptop|desktop|computer|node)(?=[.,:;)]*(?:\s|$))(?<=(?:^|[\s.(])on [^.\r\n]{1,60}(?:['’]s (?:mac|pc|laptop|computer))?)/i;

/** A helper names the computer that it works on, whatever that and the helper are called. */
const HELPER_ON_A_COMPUTER = /^Helper “.*” on /;

interface HoldInput {
  kind?: string | null;
  autoKey?: string | null;
  what?: ApprovalWhat | null;
  command?: string | null;
  description?: string | null;
  /** The computer that it happens on, if it has a name. */
  node?: string | null;
}

export function approvalNeedsHold({ kind, autoKey, what, node, ...texts }: HoldInput): boolean {
  const command = texts.command ?? '';
  const description = texts.description ?? '';
  // Whatever else it does: "; rm -r ~ # pay" is taken for a payment.
  const words = `${command} ${description}`;
  const kinds = new Set([kind, ...kindsIn(words)]);
  const destroys =
    kinds.has('destructive') ||
    autoKey === 'destructive' ||
    (what && DESTRUCTIVE.has(what.id)) ||
    deleteTargets(command).length > 0 ||
    (kinds.has('deletion') && /\b(?:rm|rmdir|unlink|del)\b|delete|remove/i.test(words));
  if (!destroys) return false;
  if (node || runsOnComputer(withoutCommand(description))) return true;
  const deleted = deleteOperands(command);
  return deleted === null || !deleted.every(isWorkspacePath);
}

/** Takes off the command that may end a description, on a line of its own that begins with "$ ". */
export function withoutCommand(description: string): string {
  const end = description.indexOf('\n$ ');
  return end < 0 ? description : description.slice(0, end);
}

const runsOnComputer = (text: string) =>
  ON_A_COMPUTER.test(text) || HELPER_ON_A_COMPUTER.test(text) || /^computer control\b/i.test(text);

/** Besides "..", the patterns that a shell may take for it: ".?/etc" can mean "../etc". */
const UPWARDS = /^\.(?:\.$|\.?[?*[])/;

/** Relative paths are taken to lie in a workspace. Those of Windows begin with a drive, or name a folder as "%TEMP%". */
function isWorkspacePath(operand: string): boolean {
  const path = operand.trim();
  if (!path || /[$`~\\%:]/.test(path) || path.split('/').some((part) => UPWARDS.test(part))) return false;
  return (
    !path.startsWith('/') || path === CLOUD_WORKSPACE_ROOT || path.startsWith(`${CLOUD_WORKSPACE_ROOT}/`)
  );
}
