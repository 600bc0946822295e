import type { Interest } from '@ruvo/protocol/account/interests';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { saveSettings, withChoices } from '#/state/account/save-settings';
import { createRetry } from '#/state/connection/load-again';
import { ostrel } from '#/state/connection/ostrel';

/** Nobody is kept waiting. What can't be saved yet counts here, and is saved later; a newcomer whose app ends before that is asked again. */
export function saveInterests(interests: Interest[]): Promise<void> {
  const account = accountSignal();
  const onboarding = { seenAt: new Date(clock.now()).toISOString(), interests };
  const retry = createRetry(save);
  setState(({ settings }) => (settings ? { settings: { ...settings, onboarding } } : {}));
  async function save() {
    if (account.aborted) return retry.end();
    try {
      if (interests.length > 0 || !(await takeAnswered(account))) await saveSettings({ onboarding });
      retry.end();
    } catch (error) {
      if (!account.aborted) retry.failed(error);
    }
  }
  return save();
}

/** Whoever closes the question here may have chosen on another device. That answer stays. */
async function takeAnswered(account: AbortSignal) {
  const settings = await ostrel.settings();
  if (!settings.onboarding.seenAt) return false;
  if (!account.aborted) setState({ settings: withChoices(settings) });
  return true;
}
