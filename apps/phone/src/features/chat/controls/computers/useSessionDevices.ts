import { isRefusal } from '@ruvo/client/calls/errors';
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import type { SessionDevices } from '@ruvo/client/chats/sessions-domain';
import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { useSteady } from '#/features/chat/useSteady';
import { getState, type StoreState, subscribe, useStore } from '#/state/account/account-store';
import { findSession } from '#/state/chats/chat-list';
import { failureText } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';
import type { Tell } from '#/state/connection/sure';
import { refreshComputers } from '#/state/lifecycle/account-loads';
import { useDoing } from '#/state/useDoing';
import { changeDevice, type DeviceUse } from './change-device';
import { attachedDevice, deviceRows } from './device-rows';
import { missingOrigin, wasRemoved } from './removed-origin';
import { useDeviceDirectory } from './useDeviceDirectory';

export type SessionDevicesApi = ReturnType<typeof useSessionDevices>;

interface ChatList extends SessionDevices {
  sessionId: string;
}

const whyNot = (failure: unknown) =>
  isRefusal(failure, 404, 405)
    ? "This computer can't be changed for this chat right now."
    : failureText(failure);

/** The user's computers, and which of them the assistant may use in a chat. */
export function useSessionDevices(sessionId: string | null, chat: SessionRow | undefined) {
  const computers = useStore((state) => state.computers);
  const [list, setList] = useState<ChatList | null>(null);
  /** `busy` is the id of the computer that is being changed. */
  const { doing: busy, error, run } = useDoing<string>();
  const latest = useRef(0);

  const loadList = async () => {
    const request = ++latest.current;
    const answer = sessionId && (await ostrel.sessionDevices(sessionId).catch(() => null));
    if (answer && request === latest.current) setList({ ...answer, sessionId });
  };
  const reload = useEffectEvent(() => void loadList());
  useEffect(() => {
    void refreshComputers();
    reload();
    let known = usesIn(getState(), sessionId);
    return subscribe((state, before) => {
      const uses = state.sessions === before.sessions ? known : usesIn(state, sessionId);
      if (uses !== known || state.resync !== before.resync) reload();
      known = uses;
    });
  }, [sessionId]);

  const change = useSteady(async (deviceId: string, use: DeviceUse) => {
    if (!sessionId) return;
    const work = async (tell: Tell) => {
      const answer = await changeDevice(sessionId, deviceId, use, tell);
      // What was asked for before doesn't know it.
      latest.current += 1;
      setList({ ...answer, sessionId });
    };
    await run(deviceId, work, whyNot);
  });
  const refresh = useSteady(() => {
    void refreshComputers();
    void loadList();
  });

  const rows = useMemo(
    () => deviceRows(computers, list?.sessionId === sessionId ? list : null, chat),
    [computers, list, sessionId, chat],
  );
  const attached = attachedDevice(rows);
  const missing = attached ? null : missingOrigin(chat, computers);
  const devices = useDeviceDirectory(missing ? [missing.id] : []);
  const removed = missing && wasRemoved(missing.id, devices) ? missing.name : null;
  const loaded = computers !== null;
  // It stays the same while an answer grows.
  return useMemo(
    () => ({
      rows,
      /** The one that the assistant uses first. */
      attached,
      /** The name of the computer on which the chat ran, if it was removed since and no other has taken its place. */
      removed,
      busy,
      error,
      loaded,
      refresh,
      connect: (deviceId: string) => change(deviceId, 'connected'),
      disconnect: (deviceId: string) => change(deviceId, 'disconnected'),
      /** The assistant is to use it before all others. */
      setDefault: (deviceId: string) => change(deviceId, 'first'),
    }),
    [rows, attached, removed, busy, error, loaded, refresh, change],
  );
}

/** What the list of chats says of the chat's computers, to be compared. */
function usesIn({ sessions }: StoreState, sessionId: string | null): string {
  const devices = sessionId ? findSession(sessions, sessionId)?.devices : undefined;
  return (devices ?? []).map(({ id, state, isDefault }) => `${id} ${state} ${isDefault}`).join();
}
