/*
 * Shows one gallery page, found in PAGES by the `page` part of the address. Full pages lay
 * themselves out; others get a padded ScrollView, which tabIndex 0 lets the keyboard focus and
 * scroll.
 */
import { useLocalSearchParams } from 'expo-router';
import { ScreenFocus } from '#/design/motion/ScreenFocus';
import { ScrollView } from '#/design/surfaces/scrolling';
import { space } from '#/design/theme';
import { PAGES } from '#/gallery/pages';

export default function GalleryPage() {
  const { page } = useLocalSearchParams<{ page: string }>();
  const shown = PAGES.get(page);
  // An address with an unknown name renders nothing.
  if (!shown) return null;
  return (
    <ScreenFocus>
      {shown.full ? (
        <shown.Content />
      ) : (
        <ScrollView
          tabIndex={0}
          contentContainerStyle={{ gap: space(6), padding: space(4), paddingBottom: space(16) }}
        >
          <shown.Content />
        </ScrollView>
      )}
    </ScreenFocus>
  );
}
