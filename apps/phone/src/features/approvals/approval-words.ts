// What an approval asks for, in words that show all of it: hidden characters are spelled out, and nothing can push a
// command out of sight.

import type { ChatApproval } from '@ruvo/client/chats/chat-events';
import { APPROVAL_WHAT_EN, approvalWhatText } from '@ruvo/protocol/approvals/approval-what';
import { shownCommand, shownText, spelledOut } from '@ruvo/protocol/approvals/shown-command';
import { oneLine } from '@ruvo/protocol/values/one-line';
import { isRtlLocale, tr } from '#/i18n/lookup';
import { promptText } from './prompt-text';

type Asked = Pick<ChatApproval, 'command' | 'description' | 'what'>;

export const changesInstructions = ({ what }: Pick<Asked, 'what'>) => what?.id === 'changeInstructions';

/** Stands for a command when instructions are to be changed. A path with signs that mean more to a shell may be one. */
const ONLY_NAMES_FILE = /^<write to [\p{L}\p{N}_./~ -]+>$/u;

/** Left out where the description names the whole file. */
export const commandOf = (asked: Asked) =>
  changesInstructions(asked) && ONLY_NAMES_FILE.test(asked.command) && !asked.what?.target?.endsWith('…')
    ? ''
    : shownCommand(asked.command);

/** The first that matches wins. */
const COMMANDS: readonly [RegExp, title: string][] = [
  [/\b(?:rm|rmdir|del|unlink)\b/, 'Delete files'],
  [/\b(?:curl|wget|scp|rsync)\b/, 'Use the network'],
  [/\b(?:sudo|chmod|chown|systemctl|launchctl)\b/, 'Change system settings'],
  [/\b(?:brew|apt|npm|pnpm|pip|yarn)\s+(?:install|add|remove|uninstall)/, 'Install software'],
];

export function titleOf(asked: Asked): string {
  if (changesInstructions(asked)) return 'Changes Ruvo’s instructions — needs your answer';
  const command = spelledOut(asked.command).trim();
  if (!command) return 'Ruvo needs your OK';
  return COMMANDS.find(([pattern]) => pattern.test(command))?.[1] ?? 'Run a command';
}

/** In plain words where they are known, else in the words of the request; it may be empty. */
export function descriptionOf({ what, description }: Asked): string {
  const target = what?.target && leftToRight(shownText(what.target));
  const plain = what && approvalWhatText({ ...what, target }, translated(APPROVAL_WHAT_EN));
  return oneLine(plain || shownText(description));
}

/** A path would fall apart among words that run from the right. */
const leftToRight = (path: string) => (isRtlLocale() ? `\u2066${path}\u2069` : path);

const translated = (texts: Record<string, string>) =>
  Object.fromEntries(Object.entries(texts).map(([id, text]) => [id, tr(text)]));

/** What a button that answers says after its own name, so that nobody has to see the card to know what it allows. */
export const subjectOf = (asked: Asked) => descriptionOf(asked) || promptText(commandOf(asked));
