/*
 * Draws a card with a glyph, two texts and a mark at its end. The mark is either what the caller
 * hands over or one derived from the tile's state. With a press handler the card is a button,
 * without one a plain view that is still read out as a single item.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { asOne } from './as-one';
import { Chevron } from './Chevron';
import { Dot } from './Dot';
import { Glyph } from './Glyph';
import type { GlyphName } from './glyphs';
import { IconTile } from './IconTile';
import { Press } from './Press';
import { RowTexts } from './RowTexts';
import { Spinner } from './Spinner';
import { speak } from './speak';
import { colors, depth, radius } from './theme';
import { themed } from './themed';
import type { Words } from './verbatim';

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

/**
 * The first match wins: a tile that is both busy and done shows the spinner, and a dot takes the
 * place of the chevron even if the tile can be pressed.
 */
function markOf({ busy, done, dot, onPress }: TileProps) {
  if (busy) return <Spinner color={colors.textDim} />;
  if (done) return <Glyph name="check" size={16} color={colors.success} stroke={2.4} />;
  if (dot) return <Dot tone="accent" />;
  return onPress ? <Chevron /> : null;
}

/** A small card that says one thing and usually leads somewhere. */
export function Tile(props: TileProps) {
  // The default applies only when `right` is undefined. Passing null leaves the end empty, whereas
  // `Row` treats null as not given and may show its chevron.
  const { glyph, title, subtitle, onPress, disabled, busy, right = markOf(props), testID } = props;
  const content = (
    <>
      <IconTile glyph={glyph} />
      <RowTexts title={title} subtitle={subtitle} lines={2} />
      {right}
    </>
  );
  const label = speak(title, subtitle);
  // `disabled` has no effect on a tile without a handler; `busy` still shows its spinner.
  if (!onPress) {
    return (
      <View {...asOne(label)} testID={testID} style={styles.tile}>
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
