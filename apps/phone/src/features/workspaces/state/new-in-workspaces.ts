// What comes into being for workspaces. Whoever asked for it waits until the server has it.

import type { Workspace } from '@ruvo/client/account/workspace-types';
import { CLOUD_ORIGIN } from '@ruvo/client/constants';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import { getState } from '#/state/account/account-store';
import { upsertSession } from '#/state/chats/chat-list';
import { ostrel } from '#/state/connection/ostrel';
import { sure } from '#/state/connection/sure';
import { hearAssignment } from './chat-moves';
import { asSessionWorkspace } from './workspace-lists';
import { workspaces } from './workspaces';

interface NewWorkspace {
  name: string;
  emoji?: string;
  /** The chats that come into it. */
  sessionIds?: string[];
}

export async function createWorkspace(fields: NewWorkspace): Promise<Workspace> {
  if (!workspaces.get().isLoaded) await workspaces.reload();
  const { isLoaded, rows } = workspaces.get();
  const isOurs = (workspace: Workspace) => {
    const { id, name } = recordOf(workspace);
    return isLoaded && name === fields.name && !rows.has(String(id));
  };
  const workspace = await sure<Workspace>(
    () => ostrel.createWorkspace(fields),
    async () => (await ostrel.workspaces()).find(isOurs),
  );
  workspaces.hear(workspace);
  for (const id of fields.sessionIds ?? []) hearAssignment(id, asSessionWorkspace(workspace));
  return workspace;
}

/** As many of the latest chats as are looked at for one that was just made. */
const LATEST = 10;

/** Gives the new chat's id. */
export async function createChat(): Promise<string> {
  const { sessions, sessionsLoaded } = getState();
  const known = new Set(sessions.map(({ id }) => id));
  const row = await sure(
    () => ostrel.createSession(),
    async () => {
      const latest = sessionsLoaded ? await ostrel.sessions(LATEST) : [];
      return latest.find(({ id, title }) => !title && !known.has(id));
    },
  );
  void ostrel.setSessionOrigin(row.id, CLOUD_ORIGIN).catch(() => {});
  upsertSession({ ...row, last_active: clock.now() / 1000 });
  return row.id;
}
