import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { useFontScale } from '#/design/text/font-scale';
import { type } from '#/design/theme';

/** Holds an icon in the middle of the first line of a small text, however large that is shown. */
export function BesideLine({ children }: PropsWithChildren) {
  const height = type.small.lineHeight * useFontScale(Number.POSITIVE_INFINITY);
  return <View style={{ height, justifyContent: 'center' }}>{children}</View>;
}
