// Links from outside, and the screens that they lead to.

import { workPathFor } from '@ruvo/client/organization/work-links';
import { askPath, askPathFor, cleanAsk } from '#/features/chat/ask-links';
import { pairPathFor } from '#/features/computers/pairing/pair-path';
import { connectPathFor } from '#/features/connections/connect-path';
import { isAnswered } from '#/platform/sign-in-browser';
import { takeStripeReturn } from '#/platform/stripe';

const APP_SCHEME = /^\s*(?:ruvo|morvane|ostrel):\/{0,3}/i;

export const isAppScheme = (link: string) => APP_SCHEME.test(link);

/** The areas of the app that its own links name as the router does. */
const PASS_THROUGH = new Set([
  'activity',
  'auth',
  'automations',
  'c',
  'calendar',
  'calendar-settings',
  'computers',
  'connections',
  'creating',
  'inbox',
  'knows',
  'learn',
  'payments',
  'places',
  'scan',
  'session',
  'sessions',
  'settings',
  'shopify',
  'sign-in',
  'w',
  'work',
]);

/** The router asks it about every link that the phone hands to the app; null keeps the app where it is. */
export function redirectSystemPath({ path: link }: { path: string }): string | null {
  // The sign-in screen itself waits for the one, a bank's for the other.
  if (isAnswered(link) || takeStripeReturn(link)) return null;
  const path = appPathFor(link) ?? connectPathFor(link);
  if (path || !isAppScheme(link)) return path ?? link;
  const place = link.trim().replace(APP_SCHEME, '');
  const [area = ''] = place.split(/[/?#]/, 1);
  const known = area.toLowerCase();
  // A path, and in small letters: what has a scheme the router decodes twice, and an "&" in a text would end it.
  return PASS_THROUGH.has(known) ? `/${known}${place.slice(area.length)}` : '/';
}

/** The screen that a link names in words of its own, or null when the router can read it as it is. */
export function appPathFor(link: string): string | null {
  const trimmed = link.trim();
  return (
    webChatPath(trimmed) ??
    chatPath(trimmed) ??
    workspacePath(trimmed) ??
    workPathFor(trimmed) ??
    pairPathFor(trimmed) ??
    askPathFor(trimmed)
  );
}

const ID = /^[\w-]{1,128}$/;
const sessionPath = (id: string | null) => (id && ID.test(id) ? `/session/${id}` : null);

/** The page that is the app in a browser, maybe with a chat. */
function webChatPath(link: string): string | null {
  const [isApp, query] = /^https?:\/\/[^/?#]+\/app\/?(?:\?([^#]*))?(?:#|$)/i.exec(link) ?? [];
  const id = new URLSearchParams(query).get('s');
  return isApp !== undefined && id === null ? '/' : sessionPath(id);
}

const IN_APP = /^(?:(?:ruvo|morvane|ostrel):\/{0,3}|\/)([^?#]*)(?:\?([^#]*))?/i;

function chatPath(link: string): string | null {
  const [, path = '', query] = IN_APP.exec(link) ?? [];
  if (!/^(?:chat|open|new)(?:\/|$)/i.test(path)) return null;
  const params = new URLSearchParams(query);
  const question = cleanAsk(params.get('q'));
  return question ? askPath(question) : (sessionPath(params.get('session')) ?? '/');
}

function workspacePath(link: string): string | null {
  const [, path = ''] = IN_APP.exec(link) ?? [];
  const [, id] = /^w(?:orkspace)?\/([\w-]{1,128})\/?$/i.exec(path) ?? [];
  return id ? `/w/${id}` : null;
}
