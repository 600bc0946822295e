// How workspaces are ordered and named, and how they group chats.

import type { Workspace } from '@ruvo/client/account/workspace-types';
import type { SessionRow, SessionWorkspace } from '@ruvo/client/chats/session-rows';

/** The emojis that a workspace can be given. One without any shows the first. */
export const WS_EMOJIS = [
  '📁',
  '📚',
  '💼',
  '💻',
  '🔬',
  '🏠',
  '🎯',
  '✈️',
  '💪',
  '🎨',
  '🎵',
  '💰',
  '🧠',
  '🌱',
  '🛠️',
  '❤️',
] as const;

/** As long as its name may be. */
export const NAME_MAX = 80;

type Named = Pick<SessionWorkspace, 'name' | 'emoji'>;

export const wsEmoji = (workspace: Pick<Named, 'emoji'> | null | undefined): string =>
  workspace?.emoji || WS_EMOJIS[0];

/** The emoji and the name, as sentences and titles hold them. */
export const wsTitle = (workspace: Named): string => `${wsEmoji(workspace)} ${workspace.name}`;

export const asSessionWorkspace = (
  { id, name, emoji, color }: Workspace,
  addedBy = 'user',
): SessionWorkspace => ({ id, name, emoji, color, addedBy });

const rank = ({ archived, pinned }: Workspace) => (archived ? 2 : 0) - (pinned ? 1 : 0);

/** Pinned ones first, archived ones last, and the latest first among their like. */
export const sortWorkspaces = (workspaces: readonly Workspace[]): Workspace[] =>
  [...workspaces].sort((a, b) => rank(a) - rank(b) || b.lastActiveAt - a.lastActiveAt);

/** So many chats the account service lists, and names their workspaces. */
export const LISTED_MAX = 500;

/** The phone lists at least so many of the newest. What stands below them may have joined by a search, without its workspace. */
const NEWEST = 50;

/** Nobody has told yet whether the chat is in a workspace. `place`: where it stands in the list. */
export const isLabelUnknown = ({ workspace }: Pick<SessionRow, 'workspace'>, place: number) =>
  workspace === undefined && place >= NEWEST;

interface WorkspaceSection {
  key: string;
  /** Null for the chats that are in none. */
  workspace: Workspace | null;
  data: SessionRow[];
}

/** The chats under their workspaces, and last those whose workspace isn't shown. */
export function workspaceSections(rows: SessionRow[], workspaces: readonly Workspace[]): WorkspaceSection[] {
  const groups = new Map<string, SessionRow[]>();
  const unfiled: SessionRow[] = [];
  for (const [place, row] of rows.entries()) {
    // What is unknown isn't none.
    if (isLabelUnknown(row, place)) continue;
    const id = row.workspace?.id;
    const group = id === undefined ? unfiled : (groups.get(id) ?? []);
    group.push(row);
    if (id !== undefined) groups.set(id, group);
  }
  const sections = workspaces
    .filter(({ archived }) => !archived)
    .map((workspace) => ({ key: workspace.id, workspace, data: groups.get(workspace.id) ?? [] }));
  for (const { key } of sections) groups.delete(key);
  return [...sections, { key: 'none', workspace: null, data: [...unfiled, ...[...groups.values()].flat()] }];
}
