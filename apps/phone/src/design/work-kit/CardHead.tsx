/*
 * Lays out the top of a card: something leading, then title and subtitle, then whatever belongs on
 * the right. Title and subtitle share one line limit, and the width that `useWordWidth` gives for
 * the title is where their column starts before it grows or shrinks.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { IconName } from '#/design/icons/Icon';
import { IconTile } from '#/design/icons/IconTile';
import { textsLayout } from '#/design/surfaces/Row';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { useWordWidth } from '#/design/text/useWordWidth';
import type { Words } from '#/design/text/verbatim';
import { type } from '#/design/theme';

interface CardHeadProps {
  icon?: IconName;
  /** Stands at the start, in place of the icon. */
  leading?: ReactNode;
  title: Words;
  subtitle?: Words;
  right?: ReactNode;
  subtitleTestID?: string;
  /** The most lines that title and subtitle may take each; more when they are enlarged. With 0 they are whole. */
  lines?: number;
}

/**
 * `leading` falls back to the icon's tile only when it is undefined; null leaves the start empty
 * even with an `icon`.
 */
export function CardHead({
  icon,
  leading = icon && <IconTile icon={icon} />,
  title,
  subtitle,
  right,
  subtitleTestID,
  lines = 2,
}: CardHeadProps) {
  const mostLines = useMostLines(lines);
  // Asked with the font size that the title is drawn in; another style for the title below needs
  // the same change here.
  const wordWidth = useWordWidth(title, type.heading.fontSize, Number.POSITIVE_INFINITY);
  return (
    <View style={{ flexDirection: 'row', alignItems: 'center', gap: 12 }}>
      {leading}
      <View style={[textsLayout, { rowGap: 4 }]}>
        <View style={{ flexGrow: 1, flexShrink: 1, flexBasis: wordWidth, minWidth: 0 }}>
          <Text numberOfLines={mostLines} style={type.heading}>
            {title}
          </Text>
          {subtitle ? (
            <Text numberOfLines={mostLines} testID={subtitleTestID} style={[type.small, { marginTop: 1 }]}>
              {subtitle}
            </Text>
          ) : null}
        </View>
        {right}
      </View>
    </View>
  );
}
