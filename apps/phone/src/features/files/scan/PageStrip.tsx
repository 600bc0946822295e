/*
 * Turns the pages into a strip of photos with a cross on each, where a press hands that page to
 * the owner for removal. Presses pass through useSeen, keyed by the pages on show.
 */
import { StyleSheet, View } from 'react-native';
import { Glyph } from '#/design/icons/Glyph';
import { verbatim } from '#/design/text/verbatim';
import { useSeen } from '#/features/approvals/useSeen';
import { trf } from '#/i18n/lookup';
import { ON_CAMERA } from './on-camera';
import { PhotoStrip, StripPhoto } from './PhotoStrip';
import type { ScanPage } from './scan-pages';

interface PageStripProps {
  pages: ScanPage[];
  onRemove: (page: ScanPage) => void;
}

/** The pages so far. A press takes one out. */
export function PageStrip({ pages, onRemove }: PageStripProps) {
  // The key joins all addresses in order, so it changes when a page comes, goes or moves.
  const press = useSeen(pages.map(({ uri }) => uri).join());
  // Views are keyed by place. When the second of three pages goes, its view takes over the third
  // page, and that one's label becomes "Remove page 2".
  return (
    <PhotoStrip>
      {pages.map((page, index) => (
        <StripPhoto
          key={index}
          uri={page.uri}
          label={verbatim(trf('Remove page {n}', { n: index + 1 }))}
          onPress={() => press(() => onRemove(page))}
        >
          <View style={styles.cross}>
            <Glyph name="x" size={10} color={ON_CAMERA.text} stroke={3} />
          </View>
        </StripPhoto>
      ))}
    </PhotoStrip>
  );
}

const styles = StyleSheet.create({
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
