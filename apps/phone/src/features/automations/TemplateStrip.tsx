/*
 * Draws a sideways scrolling strip of tiles, one for each entry of templates() except the one with
 * the key 'reminder'. A press navigates to the path that newAutomationPath builds from the tile's
 * key, so the key is all that is passed on about the choice. Nothing is kept here, and the list is
 * built anew on each render.
 */
import { router } from 'expo-router';
import { StyleSheet } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { IconTile } from '#/design/icons/IconTile';
import { ScrollView } from '#/design/surfaces/scrolling';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { colors, depth, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { newAutomationPath } from './automation-path';
import { templates } from './templates';

/** Templates to begin with, side by side. */
export function TemplateStrip() {
  // Goes to each name as numberOfLines, so that a long name is cut off there and can't make its
  // tile grow without end.
  const mostLines = useMostLines(3);
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.tiles}
    >
      {templates()
        .filter(({ key }) => key !== 'reminder')
        .map(({ key, name, icon }) => (
          <Press
            key={key}
            accessibilityLabel={name}
            onPress={() => router.navigate(newAutomationPath(key))}
            style={styles.tile}
          >
            <IconTile icon={icon} size={24} />
            <Text numberOfLines={mostLines} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.name}>
              {name}
            </Text>
          </Press>
        ))}
    </ScrollView>
  );
}

/**
 * The strip's negative margins and the padding of its content cancel out: 4 steps at the sides and
 * below, 2 above. Change one without the other and the tiles shift against the rest of the page.
 */
const styles = themed(() =>
  StyleSheet.create({
    // The shadows of the tiles need some room.
    strip: { flexGrow: 0, marginHorizontal: -space(4), marginTop: -space(2), marginBottom: -space(4) },
    tiles: { gap: space(2), paddingHorizontal: space(4), paddingTop: space(2), paddingBottom: space(4) },
    tile: {
      alignSelf: 'stretch',
      width: 132,
      minHeight: 76,
      gap: space(2),
      paddingVertical: space(3),
      paddingHorizontal: space(2),
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
      ...depth.e1,
    },
    name: { ...type.small, fontWeight: weight.medium, color: colors.text },
  }),
);
