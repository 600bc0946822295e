import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Glyph } from '#/design/icons/Glyph';
import { ScrollView } from '#/design/surfaces/scrolling';
import { verbatim } from '#/design/text/verbatim';
import { radius, space } from '#/design/theme';
import { Picture } from '#/features/files/pictures/Picture';
import { trf } from '#/i18n/lookup';
import { ON_CAMERA } from './on-camera';
import type { ScanPage } from './scan-pages';

interface PageStripProps {
  pages: ScanPage[];
  onRemove: (page: ScanPage) => void;
}

/** The pages so far. A press takes one out. */
export const PageStrip = ({ pages, onRemove }: PageStripProps) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    style={{ flexGrow: 0 }}
    contentContainerStyle={styles.strip}
  >
    {pages.map((page, index) => (
      <Press
        key={index}
        accessibilityLabel={verbatim(trf('Remove page {n}', { n: index + 1 }))}
        onPress={() => onRemove(page)}
        style={styles.page}
      >
        <Picture source={page.uri} />
        <View style={styles.cross}>
          <Glyph name="x" size={10} color={ON_CAMERA.text} stroke={3} />
        </View>
      </Press>
    ))}
  </ScrollView>
);

const styles = StyleSheet.create({
  strip: { gap: space(2), paddingHorizontal: space(4), paddingVertical: space(1) },
  page: {
    width: 54,
    height: 72,
    borderRadius: radius.xs,
    overflow: 'hidden',
    backgroundColor: ON_CAMERA.glass,
  },
  cross: {
    position: 'absolute',
    top: 4,
    end: 4,
    width: 18,
    height: 18,
    borderRadius: 9,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: ON_CAMERA.shade,
  },
});
