/*
 * Registers the work records and keeps approvals fresh: on approval and credential events, and by
 * a poll every 20 seconds that skips its turn while the app isn't in the foreground.
 */
import { every } from '@ruvo/client/clock';
import { clock } from '#/platform/clock';
import { inForeground } from '#/platform/foreground';
import { enrolRecords } from '#/state/records/enrol-records';
import { onAccountEvent } from '#/state/registries';
import { organization, refreshApprovals } from './work-store';

export const POLL_MS = 20_000;

export function enrolWork() {
  enrolRecords(() => organization, ['org', 'work_approval']);
  onAccountEvent(['approval', 'credential_request'], () => void refreshApprovals());
  every(clock, POLL_MS, () => inForeground() && void refreshApprovals());
}
