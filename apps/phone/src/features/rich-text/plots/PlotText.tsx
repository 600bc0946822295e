import type { ComponentProps } from 'react';
import { Text } from 'react-native-svg';
import { font, size } from '#/design/theme';

type PlotTextProps = ComponentProps<typeof Text> & {
  /** The colour behind the text, which keeps lines away from it. */
  halo?: string;
};

const TYPE = { fontSize: size.caption, fontFamily: font.text };

/** A word in a drawing. Its size is fixed: the drawing has no room for more. */
export const PlotText = ({ halo, ...text }: PlotTextProps) => (
  <>
    {halo ? <Text {...TYPE} {...text} stroke={halo} strokeWidth={4} strokeLinejoin="round" /> : null}
    <Text {...TYPE} {...text} />
  </>
);
