import {
  dismissBrowser,
  openBrowserAsync,
  WebBrowserPresentationStyle,
  WebBrowserResultType,
} from 'expo-web-browser';
import { untilBack } from './until-back';

/** Shows a web page over the app. */
export async function openWebPage(url: string): Promise<void> {
  await openBrowserAsync(url, { presentationStyle: WebBrowserPresentationStyle.PAGE_SHEET });
}

/** The same, and waits until the user has come back from it. */
export async function visitWebPage(url: string): Promise<void> {
  await untilBack(async () => {
    const { type } = await openBrowserAsync(url, {
      presentationStyle: WebBrowserPresentationStyle.PAGE_SHEET,
    });
    // On iOS the page has been closed by now. Android answers as soon as it is open.
    return type !== WebBrowserResultType.OPENED;
  });
}

/** Takes that page away again, where the phone lets an app do so: on an iPhone. */
export async function closeWebPage(): Promise<void> {
  if (process.env.EXPO_OS === 'ios') await dismissBrowser();
}
