/*
 * Gives an address that reached no screen a second reading. The app's link readers try to turn it
 * into a path, and a match redirects there, or to sign-in with the path put aside through
 * wantPlace. Without a match the message page offers the way home.
 */
import { type Href, Redirect, router } from 'expo-router';
import { useEffect } from 'react';
import { Ruvo } from '#/design/brand/Ruvo';
import { Button } from '#/design/buttons/Button';
import { MessagePage } from '#/design/surfaces/MessagePage';
import { connectPathFor } from '#/features/connections/connect-path';
import { wantPlace } from '#/features/sign-in/wanted-place';
import { pageAddress } from '#/platform/page-address';
import { useStore } from '#/state/account/account-store';
import { appPathFor } from './app-links';

export function NotFound() {
  const signedIn = useStore((state) => state.signedIn);
  const home = signedIn ? '/' : '/sign-in';
  // A browser's router asks about no link.
  const address = pageAddress();
  const here = address.replace(/^https?:\/\/[^/]+/, '');
  const known = appPathFor(address) ?? appPathFor(here) ?? connectPathFor(here);
  // A reader may give back the very path that led here, as /w/a gives /w/a. Redirecting to it
  // would come round to this page again, so it counts as unknown.
  const path = known === here ? null : known;
  useEffect(() => {
    if (path && !signedIn) wantPlace(path);
  }, [path, signedIn]);
  // Signed out, the screen doesn't exist, and nothing at all would show.
  if (path) return <Redirect href={signedIn ? (path as Href) : home} />;
  return (
    <MessagePage
      picture={<Ruvo pose="peek" size={96} />}
      title="That page isn't here"
      text="The link may be old. Let's get you back to Ruvo."
    >
      <Button title="Go to Home" onPress={() => router.dismissTo(home)} />
    </MessagePage>
  );
}
