import { openAuthSessionAsync } from 'expo-web-browser';
import type { SignInReturn } from './sign-in-return';

/** Whether sign-in pages can lead back through a link of the app's own. */
export const RETURNS_TO_APP = true;

/** Android can't tell a closed page from one that its reader only looks away from. */
export const SEES_CLOSING = process.env.EXPO_OS === 'ios';

let awaited: string | null = null;

/**
 * Returns the address with which the browser came back, or null when it was closed. `returnTo` says where in the app the page
 * leads back to. Only browsers need `_askForPress`.
 */
export async function openSignInPage(
  url: string,
  returnTo: SignInReturn = 'auth/callback',
  _askForPress?: () => Promise<boolean>,
): Promise<string | null> {
  const returnUrl = `morvane://${returnTo}`;
  awaited = returnUrl;
  try {
    const result = await openAuthSessionAsync(url, returnUrl);
    return result.type === 'success' ? result.url : null;
  } finally {
    // A service's page that is still open leads back later, to whatever shows then.
    if (SEES_CLOSING || returnTo === 'auth/callback') awaited = null;
  }
}

/** Whether this link only leads back from `openSignInPage`: Android passes it to the router as well. */
export function isAnswered(link: string): boolean {
  if (link.replace(/\/?(?:[?#].*)?$/s, '') !== awaited) return false;
  awaited = null;
  return true;
}

/** Only in browsers may another window of the app wait for the sign-in. */
export const awaitTakeover = async (): Promise<void> => {};
