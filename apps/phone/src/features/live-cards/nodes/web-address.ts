import { safeUiUrl } from '@ruvo/protocol/live-cards/safe-ui-url';
import { Linking } from 'react-native';

/** Whether an address that a card names leads to the web, rather than to a stored file or anywhere else. */
export const isWebAddress = (address: unknown): address is string =>
  safeUiUrl(address) && address.startsWith('https:');

/** With its port and its "www.": it is all that tells where an address leads. */
export const siteOf = (address: unknown) => (isWebAddress(address) ? new URL(address).host : undefined);

export function openWebAddress(address: string) {
  if (isWebAddress(address)) void Linking.openURL(address).catch(() => {});
}
