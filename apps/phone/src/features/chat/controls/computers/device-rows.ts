import { originOf, type SessionRow } from '@ruvo/client/chats/session-rows';
import type { SessionDevices } from '@ruvo/client/chats/sessions-domain';
import type { Computer } from '@ruvo/client/computers/computer';
import { ownComputers } from '@ruvo/client/computers/paired-computers';
import { tr } from '#/i18n/lookup';

/** One of the user's computers, and what it is to a chat. */
export interface DeviceRow {
  id: string;
  name: string;
  os: string;
  online: boolean;
  /** The chat may use it. */
  connected: boolean;
  /** The assistant uses it first. */
  isDefault: boolean;
}

type Use = Pick<DeviceRow, 'connected' | 'isDefault'> & { deviceId: string };

/** The one that is used first, then the others that the chat may use, then the rest. */
export function deviceRows(
  computers: Computer[] | null,
  list: SessionDevices | null,
  chat: SessionRow | undefined,
): DeviceRow[] {
  const uses = usesOf(list, chat);
  const rows = ownComputers(computers).map(({ id, node_id, name, os, online }) => {
    const use = uses.find(({ deviceId }) => deviceId === id || deviceId === node_id);
    const { connected = false, isDefault = false } = use ?? {};
    return { id, name: name || tr('Computer'), os: os ?? '', online, connected, isDefault };
  });
  const first = attachedDevice(rows);
  return rows
    .map((row) => ({ ...row, isDefault: row === first }))
    .sort((a, b) => rankOf(a) - rankOf(b) || a.name.localeCompare(b.name));
}

const rankOf = ({ isDefault, connected }: DeviceRow) => (isDefault ? 0 : connected ? 1 : 2);

/** What the server says of the chat's computers; until it has, what the list of chats knows. */
function usesOf(list: SessionDevices | null, chat: SessionRow | undefined): Use[] {
  if (list) {
    return list.devices.map(({ deviceId, state, isDefault }) => {
      const connected = state === 'connected';
      return {
        deviceId,
        connected,
        isDefault: connected && (isDefault || deviceId === list.defaultDeviceId),
      };
    });
  }
  if (chat?.devices?.length) {
    return chat.devices.map(({ id, state, isDefault }) => {
      const connected = state !== 'disconnected';
      return { deviceId: id, connected, isDefault: connected && isDefault };
    });
  }
  const origin = originOf(chat);
  return origin?.kind === 'node' && origin.deviceId
    ? [{ deviceId: origin.deviceId, connected: true, isDefault: true }]
    : [];
}

/** The computer that the assistant uses first. */
export const attachedDevice = (rows: DeviceRow[]): DeviceRow | null =>
  rows.find(({ isDefault }) => isDefault) ?? rows.find(({ connected }) => connected) ?? null;

export function deviceStatusLine({ online, connected, isDefault }: DeviceRow): string {
  const use = isDefault
    ? 'Ruvo uses this one first.'
    : connected
      ? 'Connected to this chat.'
      : 'Not used in this chat.';
  return `${tr(online ? 'Online' : 'Offline')}. ${tr(use)}`;
}
