import { useRoute } from 'expo-router';

/**
 * What the screen was opened with, for texts in which there may be a "%". The router's own hook decodes them a second time, and
 * "50%50" would become "50P". A link may name one twice: the first counts.
 */
export function useParams<Params extends { [Name in keyof Params]?: string }>(): Params {
  const params = Object.entries(useRoute().params ?? {});
  return Object.fromEntries(params.map(([name, value]) => [name, [value].flat()[0]])) as Params;
}

/** Of a screen that is reached by a path of any length. */
export const usePathParam = () => (useRoute().params as { path?: string[] } | undefined)?.path;
