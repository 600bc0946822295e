/*
 * Decides which devices belong in the signed-in list, and gives each its icon and its line of
 * text. The line joins the kind of device with when it was last seen.
 */
import type { DeviceRow } from '@ruvo/client/account/account-types';
import { isPairedComputer } from '@ruvo/client/computers/paired-computers';
import type { IconName } from '#/design/icons/Icon';
import { platformLabel } from '#/features/computers/computer-words';
import { agoPhrase } from '#/i18n/ages';
import { joined } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';

/** Computers have screens of their own. */
export const signedIn = (devices: readonly DeviceRow[]) =>
  devices.filter((device) => !device.revokedAt && !isPairedComputer(device));

export const isPhone = ({ platform }: DeviceRow) => platform === 'ios' || platform === 'android';

/**
 * The checks go from special to general, and a platform that none of them knows gets the laptop.
 */
export function deviceIcon(device: DeviceRow): IconName {
  const { platform, os } = device;
  if (isPhone(device)) return 'phone-portrait-outline';
  if (platform === 'web') return 'globe-outline';
  if (platform === 'browser') return os === 'safari' ? 'compass-outline' : 'logo-chrome';
  return 'laptop-outline';
}

/**
 * Only browsers are worded here. An os of 'edge' becomes 'Edge extension', and a missing or empty
 * one counts as 'chrome'.
 */
function kindOf({ platform, os }: DeviceRow): string {
  if (platform !== 'browser') return platformLabel(platform);
  if (os === 'safari') return 'Safari';
  const name = os || 'chrome';
  return trf('{browser} extension', { browser: name.charAt(0).toUpperCase() + name.slice(1) });
}

export function deviceLine(device: DeviceRow, now?: number): string {
  const when = agoPhrase(device.lastSeenAt, now);
  // The current device is online by definition, whatever its lastSeenAt says. For others, an empty
  // age passes through as it is, so no 'Last seen' appears without a time after it.
  const seen = device.current ? tr('Online') : when && trf('Last seen {when}', { when });
  return joined(kindOf(device), seen);
}
