/*
 * Lays captioned pictures out in one row that scrolls sideways. Items are first sifted by their
 * address, and the rest become tiles of one width.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { safeUiUrl } from '@ruvo/protocol/live-cards/safe-ui-url';
import { StyleSheet, View } from 'react-native';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { look } from '#/features/live-cards/nodes/card-look';
import { SidewaysScroll } from '#/features/rich-text/SidewaysScroll';
import { CardPicture } from './CardPicture';

/**
 * In points. Divided by 140 it gives the ratio of the pictures, so one from the web is 200 by 140.
 */
const WIDTH = 200;

/** Pictures in a strip. */
export function Gallery({ n: { items } }: { n: NodeOf<'gallery'> }) {
  const twoLines = useMostLines(2);
  // CardPicture draws nothing for such an address, which would leave an empty tile with a caption.
  const shown = items.filter(({ src }) => safeUiUrl(src));
  return shown.length > 0 ? (
    <SidewaysScroll contentStyle={styles.strip}>
      {shown.map(({ src, alt, caption }, index) => (
        <View key={index} style={styles.tile}>
          <CardPicture src={src} alt={alt} ratio={WIDTH / 140} />
          {caption ? (
            <Text numberOfLines={twoLines} style={look.detail}>
              {verbatim(caption)}
            </Text>
          ) : null}
        </View>
      ))}
    </SidewaysScroll>
  ) : null;
}

/**
 * The fixed width makes long captions wrap.
 */
const styles = StyleSheet.create({
  strip: { gap: space(3) },
  tile: { width: WIDTH, gap: space(1.5) },
});
