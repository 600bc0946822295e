import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { useFontScale } from '#/design/text/font-scale';

interface FirstLineProps extends PropsWithChildren {
  /** The line height of the text beside it. */
  height: number;
}

/** Holds a mark in the middle of the first line of the text beside it, however large people have set it. */
export const FirstLine = ({ height, children }: FirstLineProps) => (
  <View style={{ height: height * useFontScale(Number.POSITIVE_INFINITY), justifyContent: 'center' }}>
    {children}
  </View>
);
