// The sign-in page opens in a window of its own. It ends on a page of this app, which posts its address to the window that
// opened it, before anything else loads (public/index.html). Written by hand: the library keeps its state in the plain
// storage, which the app empties when it starts signed out.

const CLOSED_CHECK_MS = 500;
const OPENER_LIMIT_MS = 1000;

/** Whether sign-in pages can lead back through a link of the app's own. */
export const RETURNS_TO_APP = false;

/** Returns the address with which the browser came back, or null when it was closed. */
export async function openSignInPage(url: string): Promise<string | null> {
  const page = window.open(url, '_blank', 'popup,width=500,height=650');
  if (!page) throw new Error('The browser allows no new window.');
  return new Promise((resolve) => {
    const end = (returned: string | null) => {
      clearInterval(closedCheck);
      window.removeEventListener('message', listen);
      document.removeEventListener('visibilitychange', comeBack);
      resolve(returned);
    };
    const listen = ({ source, origin, data }: MessageEvent) => {
      // The sites that the sign-in leads through could post messages too.
      if (source !== page || origin !== location.origin) return;
      page.close();
      end(String(data));
    };
    // On a phone the sign-in page is a tab that hides this one. People who switch back may want another way to sign in.
    // The other tab stays open, and can still finish.
    const comeBack = () => {
      if (document.visibilityState === 'visible') setTimeout(() => end(null), OPENER_LIMIT_MS);
    };
    const closedCheck = setInterval(() => page.closed && end(null), CLOSED_CHECK_MS);
    window.addEventListener('message', listen);
    document.addEventListener('visibilitychange', comeBack);
  });
}

export const isAnswered = (_link: string) => false;

/** Gives the window that opened this one time to take over the sign-in, and to close this one. */
export async function awaitOpener(): Promise<void> {
  const isOpen = window.opener && !window.opener.closed;
  if (isOpen) await new Promise((resolve) => setTimeout(resolve, OPENER_LIMIT_MS));
}
