import type { Settings } from '@ruvo/protocol/account/settings';
import { tellFailure } from '#/features/shared/do-or-tell';
import { accountSignal } from '#/state/account/account-signal';
import { saveSettings } from '#/state/account/save-settings';
import { refreshEngine } from '#/state/lifecycle/account-loads';

/** Never fails: whoever changed something is told when it couldn't be saved. */
export async function patchSettings(change: Partial<Settings>): Promise<void> {
  const account = accountSignal();
  try {
    await saveSettings(change);
  } catch (error) {
    tellFailure("Couldn't save", error, account);
    return;
  }
  if ('codingDefaultEngine' in change) void refreshEngine();
}
