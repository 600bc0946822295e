import { useLeaveGone } from '#/design/headers/useLeaveGone';
import { useRecord } from '#/features/shared/useRecord';
import { workspaces } from '#/features/workspaces/state/workspaces';
import { ostrel } from '#/state/connection/ostrel';

const CHATS_MAX = 500;

/** The workspace of a screen, which leaves once there is none. */
export function useWorkspace(id: string) {
  const workspace = workspaces.useRow(id);
  const { data, error, reload } = useRecord(async () => {
    await workspaces.reloadOne(id);
    return workspaces.find(id) ? ostrel.controlSessions(CHATS_MAX, undefined, id) : [];
  });
  useLeaveGone(data !== null && !workspace, '/sessions');
  return {
    workspace,
    /** Its chats, also those that the account's own list doesn't reach. */
    rows: data ?? [],
    /** Why it couldn't be loaded. */
    failure: error,
    load: reload,
  };
}
