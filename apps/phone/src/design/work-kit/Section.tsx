import type { PropsWithChildren, ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import type { Words } from '#/design/text/verbatim';

interface SectionProps extends PropsWithChildren {
  title: Words;
  right?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

export const Section = ({ title, right, style, children }: SectionProps) => (
  <View style={style}>
    <SectionTitle right={right}>{title}</SectionTitle>
    {children}
  </View>
);
