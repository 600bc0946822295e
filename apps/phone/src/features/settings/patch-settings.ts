import type { Settings } from '@ruvo/protocol/account/settings';
import { notice } from '#/design/overlays/dialog';
import { accountSignal } from '#/state/account/account-signal';
import { saveSettings } from '#/state/account/save-settings';
import { failureText } from '#/state/connection/friendly';
import { refreshEngine } from '#/state/lifecycle/account-loads';

/** Never fails: whoever changed something is told when it couldn't be saved. */
export async function patchSettings(change: Partial<Settings>): Promise<void> {
  const account = accountSignal();
  try {
    await saveSettings(change);
  } catch (error) {
    if (!account.aborted) void notice("Couldn't save", failureText(error));
    return;
  }
  if ('codingDefaultEngine' in change) void refreshEngine();
}
