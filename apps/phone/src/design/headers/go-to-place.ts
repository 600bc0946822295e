import { type Href, router } from 'expo-router';

/**
 * Goes to one of the app's top-level places: back to it from whatever lies above, or across from another one. The router has
 * no step that does both.
 */
export const goToPlace = (place: Href) =>
  router.canDismiss() ? router.dismissTo(place) : router.navigate(place);
