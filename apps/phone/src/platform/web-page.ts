import { openBrowserAsync, WebBrowserPresentationStyle } from 'expo-web-browser';

/** Shows a web page over the app. */
export async function openWebPage(url: string): Promise<void> {
  await openBrowserAsync(url, { presentationStyle: WebBrowserPresentationStyle.PAGE_SHEET });
}
