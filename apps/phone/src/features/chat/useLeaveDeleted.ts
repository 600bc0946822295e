import { useLeaveGone } from '#/design/headers/useLeaveGone';
import { notice } from '#/design/overlays/dialog';
import { useStore } from '#/state/account/account-store';

/** Leaves a chat that another device has deleted. */
export function useLeaveDeleted(sessionId: string | null) {
  const isDeleted = useStore(({ deletedElsewhere }) => deletedElsewhere.has(sessionId ?? ''));
  useLeaveGone(isDeleted, '/sessions', () => void notice('This chat was deleted on another device.'));
}
