import { every } from '@ruvo/client/clock';
import { approvalSecondsLeft } from '@ruvo/client/computers/node-approvals';
import { useEffect, useState } from 'react';
import { useEachSecond } from '#/design/motion/useEachSecond';
import { noBiometrics } from '#/platform/biometrics';
import { clock } from '#/platform/clock';
import { inForeground } from '#/platform/foreground';
import { useStore } from '#/state/account/account-store';
import { currentNodeApproval } from '#/state/account/selectors';
import { ostrel } from '#/state/connection/ostrel';
import { refreshNodeApprovals } from '#/state/lifecycle/account-loads';
import {
  answerNodeApproval,
  dropExpiredNodeApprovals,
  postponeNodeApproval,
} from '#/state/lifecycle/node-approvals';
import { NodeApprovalSheet } from './NodeApprovalSheet';

const { now } = ostrel.serverTime;

/** In case the news that somebody has answered at the computer got lost. */
const LOOK_EVERY_MS = 15_000;

/** Asks about what paired computers want to do, over whichever screen is open. What this phone is asked itself goes first. */
export function NodeApprovalHost() {
  const current = useStore(currentNodeApproval);
  const isHidden = useStore(({ phoneApprovals }) => phoneApprovals.length > 0);
  // It stays in the sheet while that closes.
  const [last, setLast] = useState(current);
  if (current && current !== last) setLast(current);
  const secondsLeft = useEachSecond(current !== null, () => (last ? approvalSecondsLeft(last, now()) : 0));
  const isShown = current !== null && secondsLeft > 0 && !isHidden;

  useEffect(() => {
    if (!isShown) return;
    return every(clock, LOOK_EVERY_MS, () => inForeground() && void refreshNodeApprovals());
  }, [isShown]);

  // The soonest of all, the postponed ones included.
  const expiresAt = useStore(({ nodeApprovals }) => nodeApprovals[0]?.expiresAt);
  useEffect(() => {
    if (expiresAt === undefined) return;
    return clock.after(Math.max(0, expiresAt - now()), dropExpiredNodeApprovals);
  }, [expiresAt]);

  return last ? (
    <NodeApprovalSheet
      open={isShown}
      approval={last}
      secondsLeft={secondsLeft}
      noProof={noBiometrics}
      onAnswer={answerNodeApproval}
      onLater={() => postponeNodeApproval(last.id)}
    />
  ) : null;
}
