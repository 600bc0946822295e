/*
 * Shows a helper's place as a pill, with an icon chosen by the computer's name. A missing or empty
 * name stands for the cloud.
 */
import type { IconName } from '#/design/icons/Icon';
import { Pill } from '#/design/status/Pill';
import { verbatim } from '#/design/text/verbatim';

export const CLOUD = 'Ruvo’s cloud';

/**
 * The first match wins, so the order counts. The word boundaries let "Work PC" match but not
 * "upcoming". A name that matches none gets the laptop.
 */
const ICONS: [pattern: RegExp, icon: IconName][] = [
  [/mac/i, 'logo-apple'],
  [/windows|\bpc\b/i, 'logo-windows'],
  [/linux/i, 'terminal-outline'],
];

/** Where a helper works: on a computer, or in the cloud. */
export function PlacePill({ node }: { node?: string | null }) {
  if (!node) return <Pill icon="cloud-outline" label={CLOUD} />;
  const icon = ICONS.find(([pattern]) => pattern.test(node))?.[1] ?? 'laptop-outline';
  return <Pill icon={icon} label={verbatim(node)} />;
}
