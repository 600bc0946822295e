// Topics and skills are addressed by slash paths, such as "people/dana".

import { foldForSearch } from '@ruvo/protocol/values/fold-for-search';
import type { Href } from 'expo-router';

/** A typed place as a path: " Work / My  Projects/ " is "work/my-projects". */
export const cleanPath = (typed: string): string =>
  typed
    .split('/')
    .map((part) => part.trim().toLowerCase().replace(/\s+/g, '-'))
    .filter(Boolean)
    .join('/');

export function matchPaths(paths: readonly string[], typed: string, limit = 60): string[] {
  const sought = foldForSearch(typed.trim());
  return paths.filter((path) => foldForSearch(path).includes(sought)).slice(0, limit);
}

export const isWithin = (path: string, base: string) => path === base || path.startsWith(`${base}/`);

/** Where a topic comes that is moved to a place: to a topic that is there already, it comes with its own name. */
export const placeOf = (paths: readonly string[], from: string, to: string) =>
  paths.includes(to) && lastPart(to) !== lastPart(from) ? `${to}/${lastPart(from)}` : to;

/**
 * Where something may go: one fact, a topic with everything under it, or a topic that is merged into another. Only the last one
 * may meet what is there already.
 */
export function moveTargets(
  paths: readonly string[],
  from: string,
  kind: 'fact' | 'node' | 'merge',
): string[] {
  if (kind === 'fact') return paths.filter((path) => path !== from);
  const others = paths.filter((path) => !isWithin(path, from));
  if (kind === 'merge') return others.filter((path) => !isWithin(from, path));
  return others.map((path) => placeOf(paths, from, path)).filter((place) => !paths.includes(place));
}

export const lastPart = (path: string) => path.slice(path.lastIndexOf('/') + 1);

/** The path that a catch-all route was opened with. The router has decoded it already. */
export const pathFromParam = (param: string | string[] | undefined): string =>
  (typeof param === 'string' ? param.split('/') : (param ?? [])).filter(Boolean).join('/');

const encoded = (path: string) => path.split('/').map(encodeURIComponent).join('/');

export const memoryRoute = (path: string) => `/knows/memory/${encoded(path)}` as Href;

export const skillRoute = (path: string, learned = false) =>
  `/knows/skills/${encoded(path)}${learned ? '?learned=1' : ''}` as Href;
