import { openWebPage } from '#/platform/web-page';

/** Opens a document's link over the app. Whatever is no web address is left alone. */
export function openDoc(link: string | null | undefined) {
  if (link && /^https?:\/\//.test(link)) openWebPage(link).catch(() => {});
}
