/*
 * Shows a small preview of the picture attached to a report, with a warning and a button that
 * removes it. The image is drawn from the base64 text in memory through a data address, so no file
 * is needed. The row holds no state of its own.
 */
import { Image, StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { textsLayout } from '#/design/surfaces/Row';
import { RowTexts } from '#/design/surfaces/RowTexts';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { borderW, colors, radius, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { tr } from '#/i18n/lookup';
import type { Screenshot } from './report';

interface ScreenshotRowProps {
  picture: Screenshot;
  /**
   * Called at the press, with no question first. The row goes only when its parent stops rendering
   * it.
   */
  onRemove: () => void;
}

/** With less, the button goes below the texts. */
const TEXT_WIDTH = 140;

/** The picture that goes with a report, unless the person removes it. */
export function ScreenshotRow({ picture: { mime, base64 }, onRemove }: ScreenshotRowProps) {
  // Larger fonts need more room, up to the cap ROW_MAX_SCALE. At a scale of 1.5, if the cap allows
  // it, the texts ask for 140 * 1.5 = 210, and the button moves below them sooner.
  const textWidth = TEXT_WIDTH * useFontScale(ROW_MAX_SCALE);
  return (
    <View style={styles.row}>
      <Image
        source={{ uri: `data:${mime};base64,${base64}` }}
        alt={tr('Screenshot of the screen you were on')}
        resizeMode="cover"
        style={styles.picture}
      />
      <View style={textsLayout}>
        <RowTexts
          title="Screenshot attached"
          subtitle="It may show private content on your screen."
          width={textWidth}
        />
        <Button title="Remove" kind="ghost" size="sm" onPress={onRemove} style={styles.remove} />
      </View>
    </View>
  );
}

/**
 * With 'cover' the preview fills its 44 by 72 box and what overhangs is cut off. The picture that
 * is sent stays whole.
 */
const styles = themed(() =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(3),
      marginBottom: space(3),
      paddingHorizontal: space(1),
    },
    picture: {
      width: 44,
      height: 72,
      borderRadius: radius.xs,
      borderWidth: borderW,
      borderColor: colors.borderStrong,
    },
    // Its text, not its frame, stands in line with the others.
    remove: { marginHorizontal: -space(3) },
  }),
);
