// The sign-in page gets a window of its own. It ends on a page of this app, which tells its address to the window that
// opened it before anything else loads (public/index.html). Written by hand, since the library keeps its state among the
// texts that a start without a sign-in deletes.

const CLOSED_CHECK_MS = 500;
const OPENER_LIMIT_MS = 1000;

/** A browser can't follow a link into the app. */
export const RETURNS_TO_APP = false;

/** The address with which the browser came back, or null when the person closed it. */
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
      // The sites on the way could speak up as well.
      if (source !== page || origin !== location.origin) return;
      page.close();
      end(String(data));
    };
    // On a phone the page is a tab that hides this one. Who returns by hand may want another way in; the tab stays, and
    // can still finish by itself.
    const comeBack = () => {
      if (document.visibilityState === 'visible') setTimeout(() => end(null), OPENER_LIMIT_MS);
    };
    const closedCheck = setInterval(() => page.closed && end(null), CLOSED_CHECK_MS);
    window.addEventListener('message', listen);
    document.addEventListener('visibilitychange', comeBack);
  });
}

export const isAnswered = (_link: string) => false;

/** Leaves the window that opened this one the time to take over, which closes this one. */
export async function awaitOpener(): Promise<void> {
  const isThere = window.opener && !window.opener.closed;
  if (isThere) await new Promise((resolve) => setTimeout(resolve, OPENER_LIMIT_MS));
}
