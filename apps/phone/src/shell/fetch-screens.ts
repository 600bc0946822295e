import { ctx } from 'expo-router/_ctx';

/** Somebody who opens a chat as soon as they see it should wait for nothing else. */
const REST_MS = 500;
const PAUSE_MS = 20;

/** Fetches what `lateScreen` stands for, one screen at a time, once the app has come to rest. Returns what ends it. */
export function fetchScreens(): () => void {
  const routes = ctx.keys();
  let timer = setTimeout(function fetchNext() {
    const route = routes.pop();
    if (!route) return;
    ctx(route);
    timer = setTimeout(fetchNext, PAUSE_MS);
  }, REST_MS);
  return () => clearTimeout(timer);
}
