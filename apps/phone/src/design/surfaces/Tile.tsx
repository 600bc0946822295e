import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Chevron } from '#/design/icons/Chevron';
import { Glyph } from '#/design/icons/Glyph';
import type { GlyphName } from '#/design/icons/glyphs';
import { IconTile } from '#/design/icons/IconTile';
import { Dot } from '#/design/status/Dot';
import { Spinner } from '#/design/status/Spinner';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import type { Words } from '#/design/text/verbatim';
import { colors, depth, radius } from '#/design/theme';
import { themed } from '#/design/themed';
import { RowTexts } from './RowTexts';

interface TileProps {
  glyph: GlyphName;
  title: Words;
  subtitle?: Words;
  onPress?: () => void;
  disabled?: boolean;
  busy?: boolean;
  done?: boolean;
  /** Something in it is new. */
  dot?: boolean;
  /** Stands at the end, in place of any other mark. */
  right?: ReactNode;
  testID?: string;
}

function markOf({ busy, done, dot, onPress }: TileProps) {
  if (busy) return <Spinner color={colors.textDim} />;
  if (done) return <Glyph name="check" size={16} color={colors.success} stroke={2.4} />;
  if (dot) return <Dot tone="accent" />;
  return onPress ? <Chevron /> : null;
}

/** A small card that says one thing and usually leads somewhere. */
export function Tile(props: TileProps) {
  const { glyph, title, subtitle, onPress, disabled, busy, right = markOf(props), testID } = props;
  const content = (
    <>
      <IconTile glyph={glyph} />
      <RowTexts title={title} subtitle={subtitle} lines={2} />
      {right}
    </>
  );
  const label = speak(title, subtitle);
  if (!onPress) {
    return (
      <View {...spokenAs(label)} testID={testID} style={styles.tile}>
        {content}
      </View>
    );
  }
  return (
    <Press
      onPress={onPress}
      disabled={disabled}
      busy={busy}
      accessibilityLabel={label}
      testID={testID}
      style={styles.tile}
    >
      {content}
    </Press>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    tile: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 60,
      paddingHorizontal: 12,
      paddingVertical: 10,
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
      ...depth.e1,
    },
  }),
);
