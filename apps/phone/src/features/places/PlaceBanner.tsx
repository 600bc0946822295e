/*
 * Starts the places feature when mounted and lays the store's current reminder over the open
 * screen. Showing a banner marks its reminder as fired, announces it and starts a timer. The timer
 * and a press both call dismissPlaceBanner, which puts the next waiting reminder into the store or
 * clears it.
 */
import { useEffect } from 'react';
import Animated, { FadeInUp, FadeOutUp } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { DURATION, motion } from '#/design/motion/motion';
import { useAreScreensCovered } from '#/design/overlays/covering';
import { announce } from '#/design/text/announce';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { clock } from '#/platform/clock';
import { dismissPlaceBanner, placeBannerShown } from './check-reminders';
import { PlaceNotice } from './PlaceNotice';
import { usePlaces } from './places-store';
import { startPlaces } from './refresh-places';

const SHOWN_MS = 12_000;

/** Shows what a place reminds of, over whatever screen is open. */
export function PlaceBanner() {
  useEffect(startPlaces, []);
  const next = usePlaces((state) => state.banner);
  // While screens are covered the reminder stays in the store but isn't shown or marked as fired.
  const banner = useAreScreensCovered() ? null : next;
  const { top } = useSafeAreaInsets();
  useEffect(() => {
    if (!banner) return;
    void placeBannerShown(banner.id);
    announce(verbatim(`${banner.title}. ${banner.body}`));
    // The returned function cancels the timer, so an old one can't dismiss the banner that
    // follows.
    return clock.after(SHOWN_MS, dismissPlaceBanner);
  }, [banner]);
  return banner ? (
    <Animated.View
      key={banner.id}
      entering={motion(FadeInUp.duration(DURATION.slow))}
      exiting={motion(FadeOutUp.duration(DURATION.base))}
      style={{ position: 'absolute', top: top + space(2), start: space(3), end: space(3), zIndex: 1 }}
    >
      <PlaceNotice title={banner.title} body={banner.body} onDismiss={dismissPlaceBanner} />
    </Animated.View>
  ) : null;
}
