import { openWebPage } from '#/platform/web-page';

/** Opens a document's link over the app. Does nothing for anything but a web address. */
export function openDoc(link: string | null | undefined) {
  if (link && /^https?:\/\//.test(link)) openWebPage(link).catch(() => {});
}
