import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { useEffect } from 'react';
import { accountSignal } from '#/state/account/account-signal';
import { getState, useStore } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { findSession, isDeleted, upsertSession } from './chat-list';

/**
 * The chat as the account's list has it: what it is called, and where it belongs. An older one that the list doesn't reach joins
 * it, because somebody has come to it by a search or a link.
 */
export function useChatRow(sessionId: string | undefined | null): SessionRow | undefined {
  const row = useStore(({ sessions }) => findSession(sessions, sessionId ?? ''));
  const isMissing = useStore((state) => state.sessionsLoaded) && !row;
  useEffect(() => {
    if (sessionId && isMissing) void joinList(sessionId);
  }, [sessionId, isMissing]);
  return row;
}

async function joinList(id: string) {
  if (isDeleted(id)) return;
  const account = accountSignal();
  const row = await ostrel.listedSession(id).catch(() => undefined);
  if (row && !account.aborted && !findSession(getState().sessions, id)) upsertSession(row);
}
