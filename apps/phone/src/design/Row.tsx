/*
 * Builds one list row from an optional icon tile, the title and subtitle, an optional value and an
 * end mark. The same content goes into a plain view or, when there is a press handler, into a
 * pressable one, so both kinds look alike.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Chevron } from './Chevron';
import { CHROME_MAX_SCALE, ROW_MAX_SCALE } from './font-caps';
import { useFontScale } from './font-scale';
import { IconTile } from './IconTile';
import type { MarkProps } from './Mark';
import { Press } from './Press';
import { RowTexts } from './RowTexts';
import { speak } from './speak';
import { Text } from './Text';
import { colors, height, radius, size } from './theme';
import type { Words } from './verbatim';

export interface RowProps extends MarkProps {
  title: Words;
  subtitle?: Words;
  value?: Words;
  /** Stands at the end, in place of the chevron. */
  right?: ReactNode;
  onPress?: () => void;
  /** Destroys something. */
  danger?: boolean;
  testID?: string;
}

/**
 * `as const` keeps values such as 'row' as literal types, which style props demand.
 */
export const rowLayout = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 12,
  minHeight: height.row,
  paddingVertical: 10,
} as const;

// The value goes below the title where that would break within words: on small screens with large text.
const TITLE_WIDTH = 72;
/**
 * Wrapping works together with the width passed to `RowTexts`: the value moves to a second line
 * once that width, the 12 point gap and the value no longer fit side by side.
 */
const textsLayout = {
  flex: 1,
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'center',
  columnGap: 12,
} as const;

/** A line of a list. Cards part the rows that follow each other. */
export function Row({
  title,
  subtitle,
  icon,
  glyph,
  value,
  right,
  onPress,
  danger = false,
  testID,
}: RowProps) {
  const color = danger ? colors.dangerText : colors.text;
  // Grows with the text: at a font scale of 1.5 the texts ask for 72 * 1.5 = 108 points before the
  // value has to wrap.
  const titleWidth = TITLE_WIDTH * useFontScale(ROW_MAX_SCALE);
  const content = (
    <>
      {icon || glyph ? <IconTile icon={icon} glyph={glyph} color={color} /> : null}
      <View style={textsLayout}>
        <RowTexts title={title} subtitle={subtitle} color={color} width={titleWidth} />
        {value ? (
          <Text
            numberOfLines={1}
            maxFontSizeMultiplier={CHROME_MAX_SCALE}
            style={{ fontSize: size.ui, color: colors.textDim, maxWidth: 160, flexShrink: 0 }}
          >
            {value}
          </Text>
        ) : null}
      </View>
      {right ?? (onPress && !danger ? <Chevron /> : null)}
    </>
  );
  if (!onPress) {
    return (
      <View testID={testID} style={rowLayout}>
        {content}
      </View>
    );
  }
  // The spoken label is made of title, subtitle and value only, so what `right` shows isn't part
  // of it.
  return (
    <Press
      scale={0.99}
      onPress={onPress}
      accessibilityLabel={speak(title, subtitle, value)}
      testID={testID}
      style={[rowLayout, { borderRadius: radius.sm }]}
    >
      {content}
    </Press>
  );
}
