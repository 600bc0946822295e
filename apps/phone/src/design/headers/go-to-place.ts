import { type Href, router } from 'expo-router';

let placesAreInFront = false;

/** Called by what holds the top-level places, when they come to the front. Returns what tells that they have left it. */
export function placesInFront(): () => void {
  placesAreInFront = true;
  return () => {
    placesAreInFront = false;
  };
}

/**
 * Goes to one of the app's top-level places: back to it from whatever lies above, or across from another one. The router has
 * no step that does both, and places may lie above other screens.
 */
export const goToPlace = (place: Href) =>
  router.canDismiss() && !placesAreInFront ? router.dismissTo(place) : router.navigate(place);
