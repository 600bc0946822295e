/*
 * Draws the whole icon set with names, again at the default size, then the tool icons on tiles and
 * one tile in several sizes. The first lists come straight from GLYPH_NAMES and TOOL_GLYPHS, so a
 * new entry appears here without a change to the page. Tool icons go through toolGlyph, which
 * turns the key into the glyph to draw.
 */
import { StyleSheet, View } from 'react-native';
import { Glyph } from '#/design/icons/Glyph';
import { GlyphTile } from '#/design/icons/GlyphTile';
import { GLYPH_NAMES } from '#/design/icons/glyphs';
import { TOOL_GLYPHS, toolGlyph } from '#/design/icons/tool-glyphs';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { Specimen } from '#/gallery/Specimen';

export const Glyphs = () => (
  <>
    <Specimen title="The set" across>
      {GLYPH_NAMES.map((name) => (
        <View key={name} style={styles.named}>
          <Glyph name={name} size={32} />
          <Text maxFontSizeMultiplier={1.2} style={type.caption}>
            {verbatim(name)}
          </Text>
        </View>
      ))}
    </Specimen>
    <Specimen title="At 16 points" across>
      {GLYPH_NAMES.map((name) => (
        <Glyph key={name} name={name} />
      ))}
    </Specimen>
    <Specimen title="Tool calls, on tiles" across>
      {[...TOOL_GLYPHS.keys()].map((icon) => (
        <GlyphTile key={icon} name={toolGlyph(icon)} size={24} color={colors.textDim} />
      ))}
    </Specimen>
    <Specimen title="Tile sizes" across>
      {[20, 24, 28, 32, 44].map((size) => (
        <GlyphTile key={size} name="calendar" size={size} />
      ))}
    </Specimen>
  </>
);

/**
 * The fixed width keeps the icons in even columns however long their names are.
 */
const styles = StyleSheet.create({
  named: { width: 76, alignItems: 'center', gap: space(1) },
});
