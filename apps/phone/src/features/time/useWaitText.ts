import type { Automation } from '@ruvo/protocol/time/automations';
import { useHeld } from '#/design/status/useHeld';
import { useOnline } from '#/state/connection/online';
import { isUnsent } from './automations';

/** Most changes arrive sooner. */
const SLOW_MS = 1000;

/** Says that what was changed hasn't reached the server: an automation that was paused here may still run. */
export function useWaitText(automation: Automation | undefined): string | null {
  const isWaiting = useHeld(automation !== undefined && isUnsent(automation), SLOW_MS);
  const isOnline = useOnline();
  if (!isWaiting) return null;
  return isOnline ? 'Saving…' : 'Waiting for signal';
}
