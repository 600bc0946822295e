/*
 * Draws a card's items as boxes, with Tiles deciding how many stand beside each other. Each item
 * is spread into a Tile, which shows its title and, if they are there, an icon, a value and a
 * detail.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { StyleSheet, View } from 'react-native';
import { IconTile } from '#/design/icons/IconTile';
import { toolGlyph } from '#/design/icons/tool-glyphs';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, weight } from '#/design/theme';
import { look } from '#/features/live-cards/nodes/card-look';
import { Tiles } from './Tiles';

/** Things side by side, each in a box. */
export const GridNode = ({ n: { items } }: { n: NodeOf<'grid'> }) => (
  <Tiles>
    {items.map((item, index) => (
      <Tile key={index} {...item} />
    ))}
  </Tiles>
);

/**
 * Title, value and detail are joined into one spoken text for the whole box. The icon adds nothing
 * to it.
 */
function Tile({ title, value, detail, icon }: NodeOf<'grid'>['items'][number]) {
  // Both limits are read up here because hooks can't depend on whether there is a value or a
  // detail.
  const twoLines = useMostLines(2);
  const threeLines = useMostLines(3);
  return (
    <View
      {...spokenAs(speak(verbatim(title), value && verbatim(value), detail && verbatim(detail)))}
      style={[look.box, styles.tile]}
    >
      {icon ? (
        <IconTile glyph={toolGlyph(icon)} size={24} color={colors.textDim} style={styles.icon} />
      ) : null}
      <Text numberOfLines={twoLines} style={look.detail}>
        {verbatim(title)}
      </Text>
      {value ? (
        <Text numberOfLines={twoLines} style={[look.number, styles.value]}>
          {verbatim(value)}
        </Text>
      ) : null}
      {detail ? (
        <Text numberOfLines={threeLines} style={look.detail}>
          {verbatim(detail)}
        </Text>
      ) : null}
    </View>
  );
}

/**
 * Growing makes a box as tall as its wrapper in Tiles, so neighbours with less text end at the
 * same height.
 */
const styles = StyleSheet.create({
  tile: { flexGrow: 1, padding: space(3) },
  icon: { marginBottom: space(2) },
  value: { fontWeight: weight.semibold },
});
