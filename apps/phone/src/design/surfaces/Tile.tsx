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
import { colors, depth, radius, space } from '#/design/theme';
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

const DoneMark = () => <Glyph name="check" size={16} color={colors.success} stroke={2.4} />;

/** What stands at the end, and what it means. */
function endOf({ right, busy, done, dot, onPress }: TileProps): { mark: ReactNode; meaning?: string } {
  if (right) return { mark: right };
  if (busy) return { mark: <Spinner color={colors.textDim} /> };
  if (done) return { mark: <DoneMark />, meaning: 'Done' };
  if (dot) return { mark: <Dot tone="accent" />, meaning: 'New' };
  return { mark: onPress ? <Chevron /> : null };
}

/** A small card that says one thing and usually leads somewhere. */
export function Tile(props: TileProps) {
  const { glyph, title, subtitle, right, onPress, disabled, busy, testID } = props;
  const { mark, meaning } = endOf(props);
  const content = (
    <>
      <IconTile glyph={glyph} />
      <RowTexts title={title} subtitle={subtitle} lines={2} />
      {mark}
    </>
  );
  // Something of its own at the end is only spoken where the content speaks for itself.
  const label = right ? undefined : speak(title, subtitle, meaning);
  if (!onPress) {
    return (
      <View {...(label && spokenAs(label))} testID={testID} style={styles.tile}>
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
      // As in a card, so that what stands in both is in line.
      paddingHorizontal: space(4),
      paddingVertical: 10,
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
      ...depth.e1,
    },
  }),
);
