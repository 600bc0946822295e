import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Chevron } from '#/design/icons/Chevron';
import { IconTile } from '#/design/icons/IconTile';
import type { MarkProps } from '#/design/icons/Mark';
import { CHROME_MAX_SCALE, ROW_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, height, radius, size } from '#/design/theme';
import { RowTexts } from './RowTexts';

export interface RowProps extends MarkProps {
  title: Words;
  subtitle?: Words;
  value?: Words;
  /** Stands at the end, in place of the chevron. */
  right?: ReactNode;
  onPress?: () => void;
  /** Deletes or ends something: shown in red, without a chevron. */
  danger?: boolean;
  testID?: string;
}

export const rowLayout = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 12,
  minHeight: height.row,
  paddingVertical: 10,
} as const;

// The least width of a title. Where the value leaves less, on small screens with large text, it goes to the next line.
const TITLE_WIDTH = 72;
const textsLayout = {
  flex: 1,
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'center',
  columnGap: 12,
} as const;

/** A line of a list. A `Card` draws separators between its rows. */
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
