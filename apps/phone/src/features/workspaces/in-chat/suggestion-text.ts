/*
 * Words a suggestion as a question, in one of three forms. An existing workspace comes first;
 * without one, the proposed name and emoji make the title, and related chats are counted if there
 * are any: three of them add "(3 related chats)".
 */
import type { WorkspaceSuggestion } from '@ruvo/client/account/workspace-types';
import { wsTitle } from '#/features/workspaces/state/workspace-lists';
import { trf, trn } from '#/i18n/lookup';

/** Asks whether the chat should go where the server would put it. */
export function suggestionText({
  workspace,
  newName = '',
  newEmoji,
  relatedSessionIds = [],
}: WorkspaceSuggestion): string {
  if (workspace) return trf('This looks like part of {name}. Add it?', { name: wsTitle(workspace) });
  const name = wsTitle({ name: newName, emoji: newEmoji });
  if (relatedSessionIds.length === 0) return trf('Make a workspace for {name}?', { name });
  return trn(
    relatedSessionIds.length,
    'one:Make a workspace for {name}? ({n} related chat)|other:Make a workspace for {name}? ({n} related chats)',
    { name },
  );
}
