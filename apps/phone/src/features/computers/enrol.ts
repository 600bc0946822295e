import { getState } from '#/state/account/account-store';
import { debounced } from '#/state/debounced';
import { refreshComputers } from '#/state/lifecycle/account-loads';
import { onAccountEvent, onSignOut } from '#/state/registries';
import { taskTexts } from './task-texts';

/** A computer that comes back first tells the assistant what can be done there. */
const DETAILS_MS = 1200;

export function enrolComputers() {
  // The news itself only says whether it is there.
  onAccountEvent(
    'device.presence',
    debounced(DETAILS_MS, () => getState().computers && refreshComputers()),
  );
  onSignOut(() => taskTexts.clear());
}
