import { type Href, router } from 'expo-router';

/** Leaves the screen. Who opened it by a link, so that nothing lies below, goes to the other place. */
export function goBack(otherwise: Href) {
  if (router.canGoBack()) router.back();
  else router.replace(otherwise);
}
