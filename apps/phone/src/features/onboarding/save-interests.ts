import type { Interest } from '@ruvo/protocol/account/interests';
import { clock } from '#/platform/clock';
import { saveSettings } from '#/state/account/save-settings';

/** Nobody is kept waiting. Where it fails, a newcomer is asked again at a later start. */
export const saveInterests = (interests: Interest[]) =>
  saveSettings({ onboarding: { seenAt: new Date(clock.now()).toISOString(), interests } }).catch(() => {});
