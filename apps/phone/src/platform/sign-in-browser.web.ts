// The sign-in page opens in a window of its own, which can't reach this one. It ends on a page of this app, which tells its
// address to the others before anything else loads (public/index.html). Written by hand: the library keeps its state in the
// plain storage, which the app empties when it starts signed out.

import type { SignInReturn } from './sign-in-return';

/** As public/index.html calls it. */
const CHANNEL = 'ruvo.sign-in';
const CLOSED_CHECK_MS = 500;
const TAKEOVER_LIMIT_MS = 1000;

/** Whether sign-in pages can lead back through a link of the app's own. */
export const RETURNS_TO_APP = false;

/** Whether it is known when a page was closed. */
export const SEES_CLOSING = true;

/** Null when the browser allows none: nobody has pressed anything lately. */
const openWindow = () => window.open('', '_blank', 'popup,width=500,height=650');

/**
 * Returns the address with which the browser came back, or null when it was closed. `askForPress` is called where only a press can
 * open the page; without one it stays closed.
 */
export async function openSignInPage(
  url: string,
  returnTo: SignInReturn = 'auth/callback',
  askForPress?: () => Promise<boolean>,
): Promise<string | null> {
  let page = openWindow();
  if (!page && askForPress) {
    if (!(await askForPress())) return null;
    page = openWindow();
  }
  if (!page) throw new Error('The browser allows no new window.');
  // It could lead this window to a page that only looks like the app.
  page.opener = null;
  page.location.replace(url);
  const channel = new BroadcastChannel(CHANNEL);
  return new Promise((resolve) => {
    const end = (returned: string | null) => {
      clearInterval(closedCheck);
      channel.close();
      document.removeEventListener('visibilitychange', comeBack);
      resolve(returned);
    };
    channel.onmessage = ({ data }) => {
      // Anybody can open the app's page with an address of their own.
      if (!isBack(page)) return;
      page.close();
      end(String(data));
    };
    // On a phone the sign-in page is a tab that hides this one. People who switch back may want another way to sign in to the
    // app. The other tab stays open, and can still finish. A service has one way: there they only look something up.
    const comeBack = () => {
      if (document.visibilityState === 'visible') setTimeout(() => end(null), TAKEOVER_LIMIT_MS);
    };
    const closedCheck = setInterval(() => page.closed && end(null), CLOSED_CHECK_MS);
    if (returnTo === 'auth/callback') document.addEventListener('visibilitychange', comeBack);
  });
}

/** Whether that window shows a page of this app. */
function isBack(page: Window): boolean {
  try {
    return page.location.origin === location.origin;
  } catch {
    return false;
  }
}

export const isAnswered = (_link: string) => false;

/** Gives the window that waits for this sign-in time to take it over, and to close this one. */
export const awaitTakeover = () => new Promise((resolve) => setTimeout(resolve, TAKEOVER_LIMIT_MS));
