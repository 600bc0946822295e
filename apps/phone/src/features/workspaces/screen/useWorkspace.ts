import type { WorkspaceDetail } from '@ruvo/client/account/workspace-types';
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { useCallback, useEffect, useState } from 'react';
import { useLeaveGone } from '#/design/headers/useLeaveGone';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { useLast } from '#/design/overlays/useLast';
import { loadWorkspace } from '#/features/workspaces/state/workspace-loads';
import { useWorkspaces } from '#/features/workspaces/state/workspaces-store';
import { useStore } from '#/state/account/account-store';
import { friendly } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';
import { isNotFound } from '#/state/outbox/outbox-delivery';

interface ShownWorkspace {
  detail: WorkspaceDetail | undefined;
  /** Its chats, also those that the account's own list doesn't reach. */
  rows: SessionRow[];
  /** Why there is none. */
  failure: string | null;
  load: () => Promise<void>;
}

/** The workspace of a screen, which leaves once there is none. */
export function useWorkspace(id: string): ShownWorkspace {
  const detail = useWorkspaces(({ details }) => details.get(id));
  const [rows, setRows] = useState<SessionRow[]>([]);
  const [failure, setFailure] = useState<string | null>(null);

  const load = useCallback(async () => {
    void ostrel.controlSessions(CHATS_MAX, undefined, id).then(setRows, () => {});
    try {
      await loadWorkspace(id);
      setFailure(null);
    } catch (error) {
      setFailure(isNotFound(error) ? GONE : friendly(error));
    }
  }, [id]);
  const inFront = useScreenFocused();
  const resync = useStore((state) => state.resync);
  // biome-ignore lint/correctness/useExhaustiveDependencies: after a resync, events may have been missed.
  useEffect(() => {
    // Again for who comes back from a chat: it may have left the workspace, or be deleted.
    if (inFront) void load();
  }, [load, resync, inFront]);

  const wasSeen = useLast(detail) !== null;
  useLeaveGone(failure === GONE || (wasSeen && !detail), '/sessions');
  return { detail, rows, failure: failure === GONE ? null : failure, load };
}

const GONE = 'gone';
const CHATS_MAX = 500;
