// What an approval asks for, in plain words: "Delete ~/photos" in place of a command line.

import { clipText } from '../values/clip-text';
import { deleteTargets } from './command-line';
import { spelledOut } from './shown-command';

/** The destructive ones stand first: they are what the hold rule looks for. */
export const DESTRUCTIVE_WHAT_IDS = [
  'deleteAt',
  'delete',
  'discardChanges',
  'forcePush',
  'deleteBranch',
  'dropData',
  'eraseDisk',
] as const;

export const APPROVAL_WHAT_IDS = [
  ...DESTRUCTIVE_WHAT_IDS,
  'install',
  'uninstall',
  'upload',
  'runRemoteScript',
  'stopProcess',
  'changePermissions',
  'changeSystemFile',
  'sendAsYou',
  'changeInstructions',
] as const;

type ApprovalWhatId = (typeof APPROVAL_WHAT_IDS)[number];

/** What a request wants to do, in plain words: `target` fills the "{target}" of the text of `id`. */
export interface ApprovalWhat {
  id: ApprovalWhatId;
  target?: string;
}

export const APPROVAL_WHAT_EN: Record<ApprovalWhatId, string> = {
  deleteAt: 'Delete {target}',
  delete: 'Delete files',
  discardChanges: 'Discard uncommitted changes',
  forcePush: 'Overwrite the remote history (force push)',
  deleteBranch: 'Delete a git branch',
  dropData: 'Delete database data',
  eraseDisk: 'Erase a disk or drive',
  install: 'Install {target}',
  uninstall: 'Uninstall software',
  upload: 'Upload to {target}',
  runRemoteScript: 'Run a script from the internet',
  stopProcess: 'Stop running programs or services',
  changePermissions: 'Change file permissions',
  changeSystemFile: 'Change a system or sign-in file',
  sendAsYou: 'Send a message as you',
  changeInstructions: 'Edit {target}',
};

/** The text for `what`; one that came from outside may have an id that no text belongs to. */
export function approvalWhatText(
  { id, target = '' }: ApprovalWhat,
  texts: Partial<Record<ApprovalWhatId, string>> = APPROVAL_WHAT_EN,
): string {
  const text = Object.hasOwn(texts, id) ? (texts[id] ?? '') : '';
  return text.replace('{target}', () => target);
}

/** The descriptions that tell by themselves what a request does, in the order in which they are tried. */
const TOLD_BY_DESCRIPTION: readonly [ApprovalWhatId, RegExp][] = [
  ['discardChanges', /git reset --hard|git clean|uncommitted changes|untracked files/i],
  ['forcePush', /force push|push --force|remote history/i],
  ['deleteBranch', /branch force delete|delete a git branch/i],
  ['dropData', /\bsql (?:drop|truncate|delete)\b|database (?:data|table)|every row of a table/i],
  [
    'eraseDisk',
    /format filesystem|format drive|format-volume|\bmkfs\b|disk copy|block device|wipe disk|wipe free|clear-disk|diskpart|erase a disk|overwrite a disk/i,
  ],
  [
    'stopProcess',
    /\bkill|stop\/restart|stop service|stop-service|stop\/delete service|force-quit|stop every running|container lifecycle/i,
  ],
  ['changePermissions', /chmod|chown|icacls|writable|permissions|reset acls/i],
  [
    'changeSystemFile',
    /system config|system file|sign-in file|shell-rc|credential\/ssh|in-place edit|overwrite project env|settings or secrets file/i,
  ],
];

interface ApprovalWhatInput {
  description?: string;
  command?: string;
  /** The automatic action behind the ask. */
  autoKey?: string | null;
}

/** The first rule that applies decides: one that applies but finds no target gives null. */
export function approvalWhat(input: ApprovalWhatInput): ApprovalWhat | null {
  const { autoKey } = input;
  const description = input.description?.trim() ?? '';
  const command = spelledOut(input.command ?? '').trim();
  if (!command && !autoKey) return null;
  if (autoKey === 'send_as_you') return null;
  if (/^write to protected agent-instruction file/i.test(description)) {
    return withTarget('changeInstructions', shortPath(instructionFile(description, command)));
  }
  if (/\bin the cloud browser\b/i.test(description)) return null;
  if (/pipe remote content|execute remote|script from the internet|process substitution/i.test(description)) {
    return { id: 'runRemoteScript' };
  }
  if (autoKey === 'uploads' || /^upload\b|exfiltration|via curl\/wget/i.test(description)) {
    return withTarget('upload', clipText(uploadHost(description, command), PATH_LENGTH));
  }
  if (/package manager uninstall|^uninstall\b/i.test(description)) return { id: 'uninstall' };
  if (autoKey === 'install' || /^install\b/i.test(description)) {
    return withTarget('install', clipText(installedName(description), NAME_LENGTH));
  }
  const told = TOLD_BY_DESCRIPTION.find(([, pattern]) => pattern.test(description));
  return told ? { id: told[0] } : deletion(description, command, autoKey);
}

const PATH_LENGTH = 60;
const NAME_LENGTH = 40;

const withTarget = (id: ApprovalWhatId, target: string): ApprovalWhat | null =>
  target ? { id, target } : null;

const shortPath = (path: string) =>
  clipText(path.replace(/^\/(?:Users|home)\/[^/]+(?=\/|$)/, '~'), PATH_LENGTH);

function instructionFile(description: string, command: string): string {
  const path = /^<write to (.+)>$/s.exec(command)?.[1]?.trim();
  return path || (/file\(s\): (.*?)(?:\. |$)/is.exec(description)?.[1]?.trim() ?? '');
}

/** Where data would go: a web address or a remote copy in the command, else a domain in the description. */
function uploadHost(description: string, command: string): string {
  // "https://good.example:x@other.example" leads to the second.
  const web = /https?:\/\/(?:[^\s/'"?#]*@)?([^\s/'"?#:@;]+)/gi;
  const remoteCopy = /(?:^|\s)(?:[\w.-]+@)?([a-z\d][\w-]*(?:\.[\w-]+)+):/gi;
  const named = [...command.matchAll(web), ...command.matchAll(remoteCopy)].map(([, host = '']) => host);
  const [host, ...others] = new Set(named);
  // Which of several hosts gets the data can't be told: the first may be a decoy.
  if (host) return others.length > 0 ? '' : host;
  return /\bto ([\w.-]+\.[a-z]{2,})\b/i.exec(description)?.[1] ?? '';
}

function installedName(description: string): string {
  const name = /^install\s+(\S+)/i.exec(description)?.[1] ?? '';
  return name === 'software' || name === 'or' ? '' : name;
}

function deletion(description: string, command: string, autoKey?: string | null): ApprovalWhat | null {
  const target = clipText(deleteTargets(command).map(shortPath).join(', '), PATH_LENGTH);
  const speaksOfDeleting = /delete|\brm\b|remove-item|recursive|unlink/i.test(description);
  if (!target && !speaksOfDeleting && autoKey !== 'destructive') return null;
  if (target && target !== '/' && target !== '~') return { id: 'deleteAt', target };
  return speaksOfDeleting ? { id: 'delete' } : null;
}
