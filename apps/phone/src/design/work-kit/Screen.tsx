/*
 * Fills its parent with the page background, which is read at each draw and so follows the scheme.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { colors } from '#/design/theme';

export const Screen = ({ children, testID }: PropsWithChildren<{ testID?: string }>) => (
  <View testID={testID} style={{ flex: 1, backgroundColor: colors.bg }}>
    {children}
  </View>
);
