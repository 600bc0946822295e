import { openAuthSessionAsync } from 'expo-web-browser';
import type { SignInReturn } from './sign-in-return';

/** Whether sign-in pages can lead back through a link of the app's own. */
export const RETURNS_TO_APP = true;

let awaited: string | null = null;

/**
 * Returns the address with which the browser came back, or null when it was closed. `returnTo` says where in the app the page
 * leads back to.
 */
export async function openSignInPage(
  url: string,
  returnTo: SignInReturn = 'auth/callback',
): Promise<string | null> {
  const returnUrl = `morvane://${returnTo}`;
  awaited = returnUrl;
  try {
    const result = await openAuthSessionAsync(url, returnUrl);
    return result.type === 'success' ? result.url : null;
  } finally {
    awaited = null;
  }
}

/** Whether `openSignInPage` is handling this link: Android passes it to the router as well. */
export const isAnswered = (link: string) => awaited !== null && link.startsWith(awaited);

/** Only in browsers may another window of the app wait for the sign-in. */
export const awaitTakeover = async (): Promise<void> => {};
