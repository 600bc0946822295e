import { clearExports } from '#/platform/exports';
import { onFirstLoad, onSignOut } from '#/state/registries';

export function enrolMemory() {
  let isNew = true;
  // What an earlier run has left. Later ones may still be on their way to another app.
  onFirstLoad(() => {
    if (isNew) clearExports();
    isNew = false;
  });
  onSignOut(() => clearExports());
}
