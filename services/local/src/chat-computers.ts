import type { SessionDeviceInfo } from '@ruvo/protocol/account/account-events';
import type { Chat } from './chat';
import { computersOf, reportOf } from './computers';
import { ownState } from './own-state';

/** The ids of the paired computers that the assistant may use in a chat, and the one that it uses first. */
export const connectedTo = ownState((_chat: Chat) => ({
  ids: new Set<string>(),
  defaultId: null as string | null,
}));

export function chatComputers(chat: Chat): SessionDeviceInfo[] {
  const { ids, defaultId } = connectedTo(chat);
  return computersOf(chat.account)
    .filter(({ id }) => ids.has(id))
    .map((computer) => ({
      id: computer.id,
      name: computer.name,
      os: computer.os ?? null,
      online: reportOf(computer).online,
      state: 'connected',
      isDefault: computer.id === defaultId,
      lastUsedAt: null,
    }));
}
