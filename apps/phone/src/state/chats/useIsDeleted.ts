import { useCallback } from 'react';
import { useStore } from '#/state/account/account-store';
import { isDeleted } from './chat-list';

/** `isDeleted`, as a new function whenever another device deletes a chat. */
export function useIsDeleted(): (id: string) => boolean {
  const elsewhere = useStore(({ deletedElsewhere }) => deletedElsewhere);
  return useCallback((id) => elsewhere.has(id) || isDeleted(id), [elsewhere]);
}
