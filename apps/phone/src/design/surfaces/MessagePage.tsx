/*
 * Centres a picture, a heading, an optional text and a column of buttons on a scrollable page. The
 * scroll content and the page within it both grow to the full height, so a short message sits in
 * the middle while a long or enlarged one scrolls.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { type Role, StyleSheet, View } from 'react-native';
import { ScrollView } from '#/design/surfaces/scrolling';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';

interface MessagePageProps extends PropsWithChildren {
  picture: ReactNode;
  title: Words;
  text?: Words;
  role?: Role;
}

/** A screen with a single message. Its children are buttons that lead on. */
export function MessagePage({ picture, title, text, role, children }: MessagePageProps) {
  // Only an alert goes into `Live`. A switch to or from that role changes the component type, so
  // React mounts everything inside anew and the children lose their state.
  const Page = role === 'alert' ? Live : View;
  return (
    <ScrollView style={{ backgroundColor: colors.bg }} contentContainerStyle={{ flexGrow: 1 }}>
      <Page role={role} style={styles.page}>
        {picture}
        <Text role="heading" aria-level={1} style={styles.title}>
          {title}
        </Text>
        {text ? <Text style={styles.text}>{text}</Text> : null}
        <View style={styles.ways}>{children}</View>
      </Page>
    </ScrollView>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    page: {
      flexGrow: 1,
      alignItems: 'center',
      justifyContent: 'center',
      padding: space(6),
    },
    title: { ...type.title3, textAlign: 'center', marginTop: space(4) },
    text: { ...type.body, color: colors.textDim, textAlign: 'center', maxWidth: 300, marginTop: space(2) },
    ways: { width: '100%', maxWidth: 280, gap: space(2), marginTop: space(6) },
  }),
);
