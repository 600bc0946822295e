import { every } from '@ruvo/client/clock';
import { clock } from '#/platform/clock';
import { inForeground } from '#/platform/foreground';
import { accountSignal } from '#/state/account/account-signal';
import { onAccountEvent, onFirstLoad, onResync, onSignOut } from '#/state/registries';
import { forgetWork, refreshApprovals, refreshOrg, restoreWork } from './work-store';

export const POLL_MS = 20_000;

export function enrolWork() {
  onFirstLoad(async () => {
    await restoreWork(accountSignal());
    await refreshOrg();
  });
  onResync(refreshApprovals);
  onAccountEvent(['org', 'work_approval'], () => void refreshOrg());
  onAccountEvent(['approval', 'credential_request'], () => void refreshApprovals());
  onSignOut(function forgetOrganization() {
    forgetWork();
  });
  every(clock, POLL_MS, () => inForeground() && void refreshApprovals());
}
