import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { IconName } from '#/design/icons/Icon';
import { IconTile } from '#/design/icons/IconTile';
import { Text } from '#/design/text/Text';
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
  /** The most lines that title and subtitle may take each. */
  lines?: number;
}

export const CardHead = ({
  icon,
  leading = icon && <IconTile icon={icon} />,
  title,
  subtitle,
  right,
  subtitleTestID,
  lines = 2,
}: CardHeadProps) => (
  <View style={{ flexDirection: 'row', alignItems: 'center', gap: 12 }}>
    {leading}
    <View style={{ flex: 1, minWidth: 0 }}>
      <Text numberOfLines={lines} style={type.heading}>
        {title}
      </Text>
      {subtitle ? (
        <Text numberOfLines={lines} testID={subtitleTestID} style={[type.small, { marginTop: 1 }]}>
          {subtitle}
        </Text>
      ) : null}
    </View>
    {right}
  </View>
);
