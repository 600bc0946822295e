/*
 * Centres an icon, a heading, a line of text and a column of buttons on a scrolling page, in the
 * colours for the dark camera screens. The caller decides what the buttons are and do; nothing
 * here holds state.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon, type IconName } from '#/design/icons/Icon';
import { ScrollView } from '#/design/surfaces/scrolling';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { ON_CAMERA } from './on-camera';

interface CameraMessageProps {
  icon: IconName;
  title: Words;
  text: Words;
  /** The ways on, as buttons. */
  children: ReactNode;
}

/** Stands where the camera's picture would be. */
export const CameraMessage = ({ icon, title, text, children }: CameraMessageProps) => (
  <ScrollView contentContainerStyle={styles.page}>
    <Icon name={icon} size={56} color={ON_CAMERA.text} />
    <Text role="heading" aria-level={2} style={styles.title}>
      {title}
    </Text>
    <Text style={styles.text}>{text}</Text>
    <View style={styles.ways}>{children}</View>
  </ScrollView>
);

/**
 * flexGrow on the page makes it at least as tall as the scroller, which centres short content, yet
 * lets it grow past that, so enlarged text scrolls. The two widths keep lines and buttons from
 * stretching on a tablet.
 */
const styles = StyleSheet.create({
  page: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: space(6) },
  title: { ...type.title3, color: ON_CAMERA.text, textAlign: 'center', marginTop: space(5) },
  text: { ...type.body, color: ON_CAMERA.dim, textAlign: 'center', maxWidth: 340, marginTop: space(2) },
  ways: { width: '100%', maxWidth: 320, gap: space(1), marginTop: space(8) },
});
