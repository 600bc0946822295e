import type { Interest } from '@ruvo/protocol/account/interests';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';

/** Nobody is kept waiting. Where it fails, a newcomer is asked again at a later start. */
export async function saveInterests(interests: Interest[]): Promise<void> {
  const account = accountSignal();
  const onboarding = { seenAt: new Date(clock.now()).toISOString(), interests };
  setState(({ settings }) => (settings ? { settings: { ...settings, onboarding } } : {}));
  const settings = await ostrel.updateSettings({ onboarding }).catch(() => null);
  if (settings && !account.aborted) setState({ settings });
}
