/*
 * Turns the id of a sending device into the icon and text that a message shows. The order of the
 * checks matters: this device gets its label even before the list is known, then null gives none,
 * and what remains is either a current device or a removed one.
 */
import type { DeviceRow } from '@ruvo/client/account/account-types';
import { verbatim } from '#/design/text/verbatim';
import type { MessageOrigin } from '#/features/thread/message/UserBubble';
import { deviceName } from '#/i18n/device-name';
import { trf } from '#/i18n/lookup';

/**
 * Undefined is allowed as a key so that a device that wasn't found can be looked up too.
 */
const ICONS = new Map<string | undefined, MessageOrigin['icon']>([
  ['ios', 'phone-portrait-outline'],
  ['android', 'phone-portrait-outline'],
  ['web', 'globe-outline'],
  ['browser', 'globe-outline'],
]);

/** How a message shows the device that it came from. Nothing while the account's devices aren't known. */
export function deviceLabel(
  id: string,
  thisDevice: string | null,
  devices: DeviceRow[] | null,
): MessageOrigin | undefined {
  const device = devices?.find((known) => known.id === id);
  const icon = ICONS.get(device?.platform) ?? 'laptop-outline';
  // Before the list is known, the fallback here is a phone, not the laptop.
  if (id === thisDevice) return { icon: device ? icon : 'phone-portrait-outline', text: 'From this device' };
  if (!devices) return undefined;
  const name = deviceName(device?.name ?? '');
  if (device && !device.revokedAt) return { icon, text: verbatim(trf('From {name}', { name })) };
  return { icon, text: name ? verbatim(trf('From {name} (removed)', { name })) : 'From a removed device' };
}
