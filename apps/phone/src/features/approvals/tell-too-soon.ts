import type { HostInstance } from 'react-native';
import { isSecondPress } from '#/design/buttons/second-press';
import { toast } from '#/design/overlays/toast';
import { clock } from '#/platform/clock';

/** A finger that stays down is told once. */
const ONCE_IN_MS = 1000;

let toldAt = Number.NEGATIVE_INFINITY;

/** Says why a press did nothing, but not to who has just pressed something: they meant that. */
export function tellTooSoon(pressed?: HostInstance | null) {
  if (isSecondPress() || clock.elapsed() - toldAt < ONCE_IN_MS) return;
  toldAt = clock.elapsed();
  toast('Just moved. Press again.', 'alert-circle', { beside: pressed?.getBoundingClientRect() });
}
