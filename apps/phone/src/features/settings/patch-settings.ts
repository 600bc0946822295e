import type { Settings } from '@ruvo/protocol/account/settings';
import { toast } from '#/design/overlays/toast';
import { tellFailure } from '#/features/shared/do-or-tell';
import { accountSignal } from '#/state/account/account-signal';
import { saveSettings } from '#/state/account/save-settings';
import { untilKnown } from '#/state/connection/sure';
import { refreshEngine } from '#/state/lifecycle/account-loads';

/** Never fails: whoever changed something is told when it couldn't be saved. `seen` is as in `saveSettings`. */
export async function patchSettings(change: Partial<Settings>, seen?: Partial<Settings>): Promise<void> {
  const account = accountSignal();
  try {
    await untilKnown(saveSettings(change, seen), (said) => toast(said, 'alert-circle'));
  } catch (error) {
    tellFailure("Couldn't save", error, account);
    return;
  }
  if ('codingDefaultEngine' in change) void refreshEngine();
}
