import { untilBack } from './until-back';

/** Shows a web page in a tab of its own, which gets no hold on the app's. */
export async function openWebPage(url: string): Promise<void> {
  window.open(url, '_blank', 'noopener');
}

/** The same, and waits until the user has come back from it. */
export const visitWebPage = (url: string): Promise<void> =>
  untilBack(async () => {
    await openWebPage(url);
    return false;
  });

/** A tab belongs to who opened it, and stays. */
export const closeWebPage = async (): Promise<void> => {};
