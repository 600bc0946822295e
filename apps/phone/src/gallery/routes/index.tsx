/*
 * Lists the gallery's pages as rows, in the order in which PAGES holds them. A row passes its name
 * in PAGES as the `page` parameter, and the page route looks it up in the same map.
 */
import { router } from 'expo-router';
import { ScreenFocus } from '#/design/motion/ScreenFocus';
import { SheetOption } from '#/design/overlays/SheetOption';
import { ScrollView } from '#/design/surfaces/scrolling';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { PAGES } from '#/gallery/pages';

export default function Index() {
  return (
    <ScreenFocus>
      <ScrollView contentContainerStyle={{ paddingHorizontal: space(2), paddingBottom: space(8) }}>
        {[...PAGES].map(([name, { title }]) => (
          <SheetOption
            key={name}
            label={verbatim(title)}
            onPress={() => router.navigate({ pathname: '/[page]', params: { page: name } })}
          />
        ))}
      </ScrollView>
    </ScreenFocus>
  );
}
