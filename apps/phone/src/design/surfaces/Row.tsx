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
import { useWordWidth } from '#/design/text/useWordWidth';
import type { Words } from '#/design/text/verbatim';
import { colors, height, radius, size } from '#/design/theme';
import { RowTexts } from './RowTexts';

export interface RowProps extends MarkProps {
  title: Words;
  /** Stands at the start, in place of an icon. */
  leading?: ReactNode;
  subtitle?: Words;
  value?: Words;
  /** The most lines that the title or the subtitle may take. */
  lines?: number;
  /** Stands after the texts, or below them where there is too little room. */
  pill?: ReactNode;
  /** Stands at the end, in place of the chevron. */
  right?: ReactNode;
  onPress?: () => void;
  /** A link leads to something that has an address, such as a chat. */
  role?: 'button' | 'link';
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

/** The least width of a title, and the greatest of a value. */
const TITLE_WIDTH = 72;
const VALUE_WIDTH = 160;

/** For texts with something beside them that goes below where it leaves them too little room. */
export const textsLayout = {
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
  leading,
  value,
  lines,
  pill,
  right,
  onPress,
  role,
  danger = false,
  testID,
}: RowProps) {
  const color = danger ? colors.dangerText : colors.text;
  const leastWidth = TITLE_WIDTH * useFontScale(ROW_MAX_SCALE);
  const wordWidth = useWordWidth(title, size.read, ROW_MAX_SCALE);
  const valueWidth = VALUE_WIDTH * useFontScale(CHROME_MAX_SCALE);
  const content = (
    <>
      {leading ?? (icon || glyph ? <IconTile icon={icon} glyph={glyph} color={color} /> : null)}
      <View style={textsLayout}>
        <RowTexts
          title={title}
          subtitle={subtitle}
          color={color}
          lines={lines}
          width={Math.max(leastWidth, wordWidth)}
        />
        {value ? (
          <Text
            numberOfLines={1}
            maxFontSizeMultiplier={CHROME_MAX_SCALE}
            style={{ fontSize: size.ui, color: colors.textDim, maxWidth: valueWidth, flexShrink: 0 }}
          >
            {value}
          </Text>
        ) : null}
        {pill}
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
      role={role}
      scale={0.99}
      onPress={onPress}
      // What else is in it is only spoken where the content speaks for itself.
      accessibilityLabel={right || pill ? undefined : speak(title, subtitle, value)}
      testID={testID}
      style={[rowLayout, { borderRadius: radius.sm }]}
    >
      {content}
    </Press>
  );
}
