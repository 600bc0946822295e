import { useState } from 'react';
import { useStore } from '#/state/account/account-store';
import { PhoneApprovalSheet } from './PhoneApprovalSheet';

/** Shows the call that has waited longest for its owner's consent, over whatever is on screen. */
export function PhoneApprovalHost() {
  const first = useStore(({ phoneApprovals }) => phoneApprovals[0]);
  const [shown, setShown] = useState(first);
  // The next one comes when this one has left the screen.
  if (!shown && first) setShown(first);
  return shown ? (
    <PhoneApprovalSheet
      key={shown.callId}
      approval={shown}
      open={shown === first}
      onGone={() => setShown(undefined)}
    />
  ) : null;
}
