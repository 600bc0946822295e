import { getState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { sure, type Tell } from '#/state/connection/sure';
import { deviceRows } from './device-rows';

/** What a computer is to become to a chat. */
export type DeviceUse = 'connected' | 'disconnected' | 'first';

/** It is sent again only to take a computer away: what lets Ruvo use one may have been taken back elsewhere. */
export function changeDevice(sessionId: string, deviceId: string, use: DeviceUse, tell: Tell) {
  const isEnd = use === 'disconnected';
  const send = () =>
    isEnd
      ? ostrel.disconnectSessionDevice(sessionId, deviceId)
      : ostrel.connectSessionDevice(sessionId, deviceId, use === 'first' ? { default: true } : {});
  async function look() {
    const now = await ostrel.sessionDevices(sessionId);
    const row = deviceRows(getState().computers, now, undefined).find(({ id }) => id === deviceId);
    const { connected = false, isDefault = false } = row ?? {};
    const isDone = use === 'first' ? isDefault : connected !== isEnd;
    return isDone ? now : undefined;
  }
  return sure(send, look, { again: isEnd, tell });
}
