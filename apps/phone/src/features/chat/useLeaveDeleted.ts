import { useLeaveGone } from '#/design/headers/useLeaveGone';
import { notice } from '#/design/overlays/dialog';
import { useStore } from '#/state/account/account-store';

/** Leaves a chat that another device has deleted, or that isn't this account's. */
export function useLeaveDeleted(sessionId: string | null) {
  const why = useStore(({ deletedElsewhere }) => deletedElsewhere.get(sessionId ?? ''));
  useLeaveGone(why !== undefined, '/sessions', () => void notice(why ?? ''));
}
