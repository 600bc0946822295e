/*
 * Lays out a full-screen message: a picture, a heading, a text and then the children, centred on
 * the page from top to bottom. The picture comes in ready made, so this page sets no size for it.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { type Role, StyleSheet, View } from 'react-native';
import { Text } from './Text';
import { colors, space, type } from './theme';
import { themed } from './themed';
import type { Words } from './verbatim';

interface MessagePageProps extends PropsWithChildren {
  picture: ReactNode;
  title: Words;
  /**
   * Wraps at 300 points even on wide screens, so the lines stay short.
   */
  text: Words;
  /**
   * Goes on the outer view, so it covers the picture, the texts and the children together.
   */
  role?: Role;
}

/** A screen with one thing to say. Its children are the ways on from here. */
export const MessagePage = ({ picture, title, text, role, children }: MessagePageProps) => (
  <View role={role} style={styles.page}>
    {picture}
    <Text role="heading" aria-level={1} style={styles.title}>
      {title}
    </Text>
    <Text style={styles.text}>{text}</Text>
    <View style={styles.ways}>{children}</View>
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    page: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      padding: space(6),
      backgroundColor: colors.bg,
    },
    title: { ...type.title3, textAlign: 'center', marginTop: space(4) },
    text: { ...type.body, color: colors.textDim, textAlign: 'center', maxWidth: 300, marginTop: space(2) },
    ways: { width: '100%', maxWidth: 280, gap: space(2), marginTop: space(6) },
  }),
);
