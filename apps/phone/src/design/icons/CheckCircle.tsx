import { View } from 'react-native';
import { OWN_COLORS } from '#/design/styles';
import { colors } from '#/design/theme';
import { Glyph } from './Glyph';

interface CheckCircleProps {
  done: boolean;
  size?: number;
}

/** The round box of a todo. The control that holds it says whether it is done. */
export const CheckCircle = ({ done, size = 22 }: CheckCircleProps) => (
  <View
    style={{
      width: size,
      height: size,
      borderRadius: size / 2,
      borderWidth: 1.5,
      alignItems: 'center',
      justifyContent: 'center',
      borderColor: done ? colors.success : colors.placeholder,
      backgroundColor: done ? colors.success : 'transparent',
      ...OWN_COLORS,
    }}
  >
    {done ? <Glyph name="check" size={size * 0.6} color={colors.surface} stroke={3} /> : null}
  </View>
);
