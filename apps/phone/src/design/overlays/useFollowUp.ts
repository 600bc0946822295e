import { useRef } from 'react';

/**
 * For a sheet whose choices lead on. What was chosen happens once the sheet has left: before that, neither a picker of the phone
 * can open nor a field keep the focus. `otherwise` happens when nothing was chosen.
 */
export function useFollowUp(otherwise?: () => void) {
  const chosen = useRef<() => void>(undefined);
  return {
    follow(act: () => void) {
      chosen.current = act;
    },
    onGone() {
      const act = chosen.current ?? otherwise;
      chosen.current = undefined;
      act?.();
    },
  };
}
