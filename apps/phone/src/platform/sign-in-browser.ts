import { openAuthSessionAsync } from 'expo-web-browser';

/** Where the browser leaves for the app again. */
const RETURN_URL = 'morvane://auth/callback';

/** Sign-in pages return through a link of the app's own. */
export const RETURNS_TO_APP = true;

let open = false;

/** The address with which the browser came back, or null when the person closed it. */
export async function openSignInPage(url: string): Promise<string | null> {
  open = true;
  try {
    const result = await openAuthSessionAsync(url, RETURN_URL);
    return result.type === 'success' ? result.url : null;
  } finally {
    open = false;
  }
}

/** Android hands the return link to the router as well, though it is answered already. */
export const isAnswered = (link: string) => open && link.startsWith(RETURN_URL);

/** Only browsers have windows that wait for one another. */
export const awaitOpener = async (): Promise<void> => {};
