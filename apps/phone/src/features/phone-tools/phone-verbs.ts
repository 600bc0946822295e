// What each tool of this phone does. The server has been told their names, and its owner has agreed where they must.

import { Platform } from 'react-native';
import { copiedText, copyText } from '#/platform/clipboard';
import { askForContacts, findContacts } from '#/platform/contacts';
import { limitOf, requiredText } from './arguments';
import { createEvent, queryEvents } from './calendar-verbs';
import { currentLocation } from './current-location';
import type { RunVerb } from './handler';
import { openApp, openUrl } from './opening-verbs';
import { permit } from './permit';
import { controlMedia, listNotifications, nowPlaying } from './phone-kit-verbs';

/**
 * Used when the call gives no usable limit, such as none at all or 0.
 */
const USUAL_CONTACTS = 20;

const searchContacts: RunVerb = async (args, proceed) => {
  // permit() calls `proceed` once the owner has answered. If the call has ended by then, `proceed`
  // throws and the contacts are never read. The query is checked only afterwards, so a refused
  // permission is reported before a missing query.
  await permit(askForContacts, 'contacts', proceed);
  return findContacts(requiredText(args, 'query'), limitOf(args.limit, USUAL_CONTACTS));
};

const readClipboard: RunVerb = async () => ({ text: await copiedText() });

const writeClipboard: RunVerb = async (args) => {
  await copyText(requiredText(args, 'text'));
  return { ok: true };
};

/**
 * Platform.Version is a number on Android and a string on iOS, so String() gives callers one type.
 */
const describeDevice: RunVerb = async () => ({ os: Platform.OS, version: String(Platform.Version) });

/**
 * The keys must match the tool names in VERBS letter for letter. Only phone.settings.security has
 * no entry here: its tier is forbidden, and capsFor never offers it.
 */
export const phoneVerbs: ReadonlyMap<string, RunVerb> = new Map([
  ['phone.calendar.query', queryEvents],
  ['phone.calendar.create', createEvent],
  ['phone.contacts.search', searchContacts],
  ['phone.location.current', currentLocation],
  ['phone.clipboard.get', readClipboard],
  ['phone.clipboard.set', writeClipboard],
  ['phone.url.open', openUrl],
  ['phone.apps.open', openApp],
  ['phone.notifications.list', listNotifications],
  ['phone.media.now_playing', nowPlaying],
  ['phone.media.control', controlMedia],
  ['phone.device.info', describeDevice],
]);
