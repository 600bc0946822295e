// The sign-in page gets a window of its own, which ends on a page of this app and tells the one that opened it. Written
// by hand, since the library keeps its state among the texts that a start without a sign-in deletes.

const CHANNEL = 'ruvo.sign-in';
const CLOSED_CHECK_MS = 500;
const ANSWER_LIMIT_MS = 1000;

/** A browser can't follow a link into the app. */
export const RETURNS_TO_APP = false;

/** The address with which the browser came back, or null when the person closed it. */
export async function openSignInPage(url: string): Promise<string | null> {
  const page = window.open(url, '_blank', 'popup,width=500,height=650');
  if (!page) throw new Error('The browser allows no new window.');
  const channel = new BroadcastChannel(CHANNEL);
  let timer: ReturnType<typeof setInterval> | undefined;
  const returned = await new Promise<string | null>((resolve) => {
    timer = setInterval(() => page.closed && resolve(null), CLOSED_CHECK_MS);
    channel.onmessage = ({ data }) => {
      channel.postMessage('taken');
      resolve(String(data));
    };
  });
  clearInterval(timer);
  channel.close();
  page.close();
  return returned;
}

export const isAnswered = (_link: string) => false;

/** Whether the page that opened this window took over. */
export async function returnToOpener(): Promise<boolean> {
  const channel = new BroadcastChannel(CHANNEL);
  const taken = await new Promise<boolean>((resolve) => {
    channel.onmessage = () => resolve(true);
    setTimeout(() => resolve(false), ANSWER_LIMIT_MS);
    channel.postMessage(location.href);
  });
  channel.close();
  return taken;
}
