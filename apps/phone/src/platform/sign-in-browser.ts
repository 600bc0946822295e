import { openAuthSessionAsync } from 'expo-web-browser';

/** The link with which sign-in pages lead back to the app. */
const RETURN_URL = 'morvane://auth/callback';

/** Whether sign-in pages can lead back through `RETURN_URL`. */
export const RETURNS_TO_APP = true;

let open = false;

/** Returns the address with which the browser came back, or null when it was closed. */
export async function openSignInPage(url: string): Promise<string | null> {
  open = true;
  try {
    const result = await openAuthSessionAsync(url, RETURN_URL);
    return result.type === 'success' ? result.url : null;
  } finally {
    open = false;
  }
}

/** Whether `openSignInPage` is handling this link: Android passes it to the router as well. */
export const isAnswered = (link: string) => open && link.startsWith(RETURN_URL);

/** Only in browsers may another window of the app wait for the sign-in. */
export const awaitTakeover = async (): Promise<void> => {};
