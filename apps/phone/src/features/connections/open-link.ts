// Servers and services name the pages on which people connect something. A script, or another app's link, could do harm.

import { parseAddress } from '@ruvo/client/servers/server-address';
import { Linking } from 'react-native';
import { openWebPage } from '#/platform/web-page';
import { API_URL } from '#/state/connection/server-choice';

/** Without encryption only the server that the person is signed in to may show pages. */
export function isSafePage(address: string | undefined): address is string {
  const [, scheme, host] = /^(https?):\/\/([^/?#\\@\s]+)(?:[/?#]\S*)?$/i.exec(address ?? '') ?? [];
  if (!scheme || !host) return false;
  return scheme.toLowerCase() === 'https' || hostnameOf(`http://${host}`) === hostnameOf(API_URL);
}

const hostnameOf = (address: string) => parseAddress(address)?.hostname;

/** Opens a link where the phone wants it: in the browser, or in Telegram. */
export function openLink(address: string | undefined) {
  if (isSafePage(address) || /^tg:/i.test(address ?? '')) void Linking.openURL(address ?? '').catch(() => {});
}

/** Shows a page over the app. */
export function openPage(address: string | undefined) {
  if (isSafePage(address)) void openWebPage(address).catch(() => {});
}
