import { View } from 'react-native';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, font, size as fontSize, radius, weight } from '#/design/theme';
import { initialsOf } from './initials';

interface AvatarProps {
  name: string;
  size?: number;
  /** Stands for an AI teammate rather than a person. */
  agent?: boolean;
}

/** Someone's initials: round for a person, square for an AI teammate. The name stands beside it. */
export function Avatar({ name, size = 32, agent = false }: AvatarProps) {
  const large = size >= 44;
  const corner = large ? radius.field : radius.sm;
  return (
    <View
      aria-hidden
      style={{
        width: size,
        height: size,
        borderRadius: agent ? corner : size / 2,
        alignItems: 'center',
        justifyContent: 'center',
        backgroundColor: colors.hover,
      }}
    >
      <Text
        // Enlarged, they would fill the tile to its edge. The name beside it grows.
        maxFontSizeMultiplier={1}
        style={{
          fontSize: large ? fontSize.input : fontSize.label,
          fontWeight: weight.semibold,
          fontFamily: font.text,
          color: colors.text,
        }}
      >
        {verbatim(initialsOf(name))}
      </Text>
    </View>
  );
}
