import { useUnstableGlobalHref } from 'expo-router';
import { UNSTABLE_UnhandledLinkingContext } from 'expo-router/react-navigation';
import { use, useEffect, useRef } from 'react';
import { getState, subscribe, useStore } from '#/state/account/account-store';
import { forgetPlace, isOnTheWay, wantPlace } from './wanted-place';

/** Stands beside the screens, and remembers which one somebody wanted to see, until they have signed in. */
export function WantedPlaceHost() {
  const signedIn = useStore((state) => state.signedIn);
  const here = useUnstableGlobalHref();
  const hasArrived = signedIn && !isOnTheWay(here);
  useEffect(() => {
    if (hasArrived) forgetPlace();
  }, [hasArrived]);
  useUnopenedLinks();
  useLostPlace(here);
  return null;
}

/** Signed out, most screens don't exist, and the router keeps the link that it couldn't open. */
function useUnopenedLinks() {
  const { lastUnhandledLink: link, setLastUnhandledLink } = use(UNSTABLE_UnhandledLinkingContext);
  useEffect(() => {
    if (link === undefined) return;
    // The same link may come again.
    setLastUnhandledLink(undefined);
    if (!getState().signedIn) wantPlace(link);
  }, [link, setLastUnhandledLink]);
}

/** A link or a notification may open its screen before the server says that the sign-in has ended. */
function useLostPlace(here: string) {
  const place = useRef(here);
  place.current = here;
  useEffect(
    () =>
      subscribe((now, before) => {
        if (now.signedIn || !before.signedIn) return;
        if (now.notice === 'signed_out') wantPlace(place.current, before.user?.id);
        else forgetPlace();
      }),
    [],
  );
}
