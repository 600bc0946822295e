// The chats tab's list as it is drawn: chats, and what stands between them.

import type { Workspace } from '@ruvo/client/account/workspace-types';
import type { FoundSession } from '@ruvo/client/chats/merge-search';
import { listTime } from '@ruvo/client/chats/session-rows';
import { workspaceSections } from '#/features/workspaces/state/workspace-lists';
import { dateGroups } from '#/i18n/date-groups';

export type ChatView = 'recent' | 'workspaces';

export type ListItem =
  | { kind: 'chat'; key: string; row: FoundSession; follows: boolean }
  | { kind: 'title'; key: string; title: string }
  | { kind: 'workspace'; key: string; workspace: Workspace }
  | { kind: 'note'; key: string; text: string };

/** `follows` tells rows that come right after another. */
const chatItems = (rows: FoundSession[]): ListItem[] =>
  rows.map((row, index) => ({ kind: 'chat', key: row.id, row, follows: index > 0 }));

/** What a search has found stands by itself: its order says more than dates. */
export const foundItems = chatItems;

export const recentItems = (rows: FoundSession[], now: number): ListItem[] =>
  dateGroups(rows, listTime, now).flatMap(({ title, data }) => [
    { kind: 'title' as const, key: `title ${title}`, title },
    ...chatItems(data),
  ]);

export const workspaceItems = (rows: FoundSession[], workspaces: Workspace[]): ListItem[] =>
  workspaceSections(rows, workspaces).flatMap(({ key, workspace, data }): ListItem[] => {
    if (!workspace)
      return data.length > 0 ? [{ kind: 'title', key, title: 'No workspace' }, ...chatItems(data)] : [];
    const header: ListItem = { kind: 'workspace', key, workspace };
    if (data.length > 0) return [header, ...chatItems(data)];
    const text =
      workspace.sessionCount > 0 ? 'Older chats. Open the workspace to see them.' : 'No chats yet.';
    return [header, { kind: 'note', key: `note ${key}`, text }];
  });
