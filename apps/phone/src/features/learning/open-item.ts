import { eduRoute } from '@ruvo/protocol/learning/study-routes';
import { type Href, router } from 'expo-router';

/** Opens the screen of a study item, if its kind has one. */
export function openItem(kind: string, id: string) {
  const route = eduRoute(kind, id);
  if (route) router.navigate(route as Href);
}
