/*
 * Draws one row of a card from whatever parts are given: icon, title, site, detail, value and
 * mark. The same content goes into a plain view or, if there is something to do on a press, into a
 * button with a chevron. In both cases the row is spoken as one label, built apart from what is
 * drawn. Large text can switch the layout to stacked, which moves the value.
 */
import type { ReactNode } from 'react';
import { type Role, StyleSheet, type TextStyle, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { MIN_HIT } from '#/design/buttons/touch-area';
import { Chevron } from '#/design/icons/Chevron';
import type { GlyphName } from '#/design/icons/glyphs';
import { IconTile } from '#/design/icons/IconTile';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { SiteName } from '#/design/text/SiteName';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space } from '#/design/theme';
import { look, useStacked } from './card-look';

interface NodeRowProps {
  glyph?: GlyphName;
  title: string;
  /** Spoken in place of the title. */
  name?: string;
  titleStyle?: TextStyle;
  /** The most lines of the title, and of what stands under it. */
  lines?: number;
  /** To which it leads. */
  site?: string;
  detail?: string | null;
  detailLines?: number;
  value?: string | null;
  /** Stands before the chevron. */
  mark?: ReactNode;
  /** Without it the row is only read. */
  onPress?: () => void;
  /**
   * This, the role and the hint take effect just on a row with onPress; a row that is only read
   * ignores them.
   */
  disabled?: boolean;
  role?: Role;
  hint?: string;
}

/** A line of a card that may lead somewhere. */
export function NodeRow(props: NodeRowProps) {
  const { glyph, title, name = title, site, detail, value, mark, onPress, disabled, role, hint } = props;
  const stacked = useStacked();
  const titleLines = useMostLines(props.lines);
  const detailLines = useMostLines(props.detailLines);
  // Spoken in the order in which the parts are drawn. The mark is missing here, so what it tells
  // has to be in one of these texts to be heard.
  const label = speak(
    verbatim(name),
    site && verbatim(site),
    detail && verbatim(detail),
    value && verbatim(value),
  );
  // Built once and placed in one of two spots below. An empty text counts as no value, while "0"
  // is a text like others and is shown.
  const valueText = value ? (
    <Text
      numberOfLines={1}
      maxFontSizeMultiplier={CHROME_MAX_SCALE}
      style={[look.number, styles.value, !stacked && styles.beside]}
    >
      {verbatim(value)}
    </Text>
  ) : null;
  // Stacked, the value stands under the detail and may use the full width of the text column.
  // Otherwise it stands beside the column, at most 45% wide, so that a long value leaves room for
  // the title.
  const content = (
    <>
      {glyph ? <IconTile glyph={glyph} size={24} color={colors.textDim} /> : null}
      <View style={look.fill}>
        <Text numberOfLines={titleLines} style={[look.title, props.titleStyle]}>
          {verbatim(title)}
        </Text>
        {site ? <SiteName style={look.detail}>{site}</SiteName> : null}
        {detail ? (
          <Text numberOfLines={detailLines} style={look.detail}>
            {verbatim(detail)}
          </Text>
        ) : null}
        {stacked ? valueText : null}
      </View>
      {stacked ? null : valueText}
      {mark}
      {onPress ? <Chevron /> : null}
    </>
  );
  // Without a press there must be no button, or a screen reader would offer an action that does
  // nothing.
  if (!onPress) {
    return (
      <View {...spokenAs(label)} style={styles.row}>
        {content}
      </View>
    );
  }
  return (
    <Press
      scale={0.99}
      role={role}
      disabled={disabled}
      accessibilityLabel={label}
      accessibilityHint={hint && verbatim(hint)}
      onPress={onPress}
      style={styles.row}
    >
      {content}
    </Press>
  );
}

/**
 * The negative margin takes back exactly what the padding adds above and below, so the pressable
 * area grows while the texts keep their distance from the neighbours. Change the two together.
 */
const styles = StyleSheet.create({
  // Tall enough for a thumb; the room above and below its texts counts as part of the gap to its neighbours.
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space(3),
    minHeight: MIN_HIT,
    marginVertical: -space(2.5),
    paddingVertical: space(2.5),
    borderRadius: radius.sm,
  },
  value: { color: colors.textDim },
  beside: { maxWidth: '45%' },
});
