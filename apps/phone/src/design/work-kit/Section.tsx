import type { PropsWithChildren, ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import type { Words } from '#/design/text/verbatim';
import { PAGE_GAP } from './page-gap';

interface SectionProps extends PropsWithChildren {
  title: Words;
  right?: ReactNode;
  /** Of what stands below the title. */
  style?: StyleProp<ViewStyle>;
}

/** A titled part of a page. */
export const Section = ({ title, right, style, children }: SectionProps) => (
  <View style={styles.section}>
    <SectionTitle right={right}>{title}</SectionTitle>
    <View style={style}>{children}</View>
  </View>
);

// The title brings all the room that it needs above it.
const styles = StyleSheet.create({ section: { marginTop: -PAGE_GAP } });
