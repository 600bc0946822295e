import { loadSigning } from '@ruvo/client/sign-in/load-signing';
import { ctx } from 'expo-router/_ctx';
import { pageWhole } from '#/platform/page-whole';

/** Somebody who opens a chat as soon as they see it should wait for nothing else. */
const REST_MS = 500;
const PAUSE_MS = 20;

/**
 * Fetches what `lateScreen` stands for, one screen at a time, once the app has come to rest. First comes what signs: every
 * sign-in is renewed with it, and a server that has a newer app by then may not have this one's any more. Returns what
 * ends it.
 */
export function fetchScreens(): () => void {
  pageWhole()
    .then(loadSigning)
    .catch(() => {});
  const routes = ctx.keys();
  let timer = setTimeout(function fetchNext() {
    const route = routes.pop();
    if (!route) return;
    ctx(route);
    timer = setTimeout(fetchNext, PAUSE_MS);
  }, REST_MS);
  return () => clearTimeout(timer);
}
