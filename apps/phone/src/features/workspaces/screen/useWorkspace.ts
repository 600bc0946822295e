import type { WorkspaceDetail } from '@ruvo/client/account/workspace-types';
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { router, useNavigation } from 'expo-router';
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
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
  const [failure, setFailure] = useState<string | null>(null);
  const resync = useStore((state) => state.resync);

  const navigation = useNavigation();
  const hasLeft = useRef(false);
  const leave = useEffectEvent(() => {
    if (hasLeft.current) return;
    hasLeft.current = true;
    if (navigation.canGoBack()) navigation.goBack();
    else router.replace('/sessions');
  });

  const [rows, setRows] = useState<SessionRow[]>([]);

  const load = useCallback(async () => {
    void ostrel.controlSessions(CHATS_MAX, undefined, id).then(setRows, () => {});
    try {
      await loadWorkspace(id);
      setFailure(null);
    } catch (error) {
      setFailure(isNotFound(error) ? GONE : friendly(error));
    }
  }, [id]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: after a resync, events may have been missed.
  useEffect(() => void load(), [load, resync]);

  const wasSeen = useRef(false);
  useEffect(() => {
    if (detail) wasSeen.current = true;
    else if (wasSeen.current || failure === GONE) leave();
  }, [detail, failure]);

  return { detail, rows, failure: failure === GONE ? null : failure, load };
}

const GONE = 'gone';
const CHATS_MAX = 500;
