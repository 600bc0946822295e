import { type Href, router } from 'expo-router';
import { useEffect } from 'react';
import { useStore } from '#/state/account/account-store';
import { routeFor } from './search-items';
import { onSpotlightOpen, spotlightPrefs, syncSpotlight } from './system-search';

/** Keeps what the phone's own search knows in step with the chats, and opens those that are found there. */
export function SpotlightHost() {
  const signedIn = useStore((state) => state.signedIn);
  const chats = useStore((state) => state.sessions);
  useEffect(() => {
    if (!signedIn) return;
    const sync = () => void spotlightPrefs.ready.then(() => syncSpotlight(chats, spotlightPrefs.get()));
    sync();
    return spotlightPrefs.subscribe(sync);
  }, [signedIn, chats]);
  useEffect(
    () => (signedIn ? onSpotlightOpen((id) => router.navigate(routeFor(id) as Href)) : undefined),
    [signedIn],
  );
  return null;
}
