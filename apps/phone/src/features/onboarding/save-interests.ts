import type { Interest } from '@ruvo/protocol/account/interests';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { saveSettings } from '#/state/account/save-settings';
import { createRetry } from '#/state/connection/load-again';

/** Nobody is kept waiting. What can't be saved yet counts here, and is saved later; a newcomer whose app ends before that is asked again. */
export function saveInterests(interests: Interest[]): Promise<void> {
  const account = accountSignal();
  const onboarding = { seenAt: new Date(clock.now()).toISOString(), interests };
  const retry = createRetry(save);
  async function save() {
    if (account.aborted) return retry.end();
    try {
      await saveSettings({ onboarding });
      retry.end();
    } catch (error) {
      if (account.aborted) return;
      setState(({ settings }) => (settings ? { settings: { ...settings, onboarding } } : {}));
      retry.failed(error);
    }
  }
  return save();
}
