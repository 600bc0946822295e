/*
 * Draws a centred column of icon, heading and, where given, a text and an action. Without an
 * action, the outer view gets the props that `asOne` makes from the spoken title and body. With
 * one it gets none of them, and the parts stand for themselves.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { asOne } from './as-one';
import type { IconName } from './Icon';
import { IconTile } from './IconTile';
import { speak } from './speak';
import { Text } from './Text';
import { colors, space, type } from './theme';
import { themed } from './themed';
import type { Words } from './verbatim';

interface EmptyProps {
  icon: IconName;
  title: Words;
  /**
   * An empty text counts as none: no line is drawn for it.
   */
  body?: Words;
  /** Usually a button that puts something here. */
  action?: ReactNode;
}

/** What stands where there is nothing yet. */
export const Empty = ({ icon, title, body, action }: EmptyProps) => (
  <View {...(!action && asOne(speak(title, body)))} style={styles.empty}>
    <IconTile icon={icon} size={44} color={colors.textDim} />
    <Text role="heading" aria-level={2} style={styles.title}>
      {title}
    </Text>
    {body ? <Text style={styles.body}>{body}</Text> : null}
    {action ? <View style={styles.action}>{action}</View> : null}
  </View>
);

/**
 * The theme's text styles are spread first, so that the centring and margins after them win.
 */
const styles = themed(() =>
  StyleSheet.create({
    empty: { alignItems: 'center', paddingVertical: space(12), paddingHorizontal: space(8) },
    title: { ...type.heading, textAlign: 'center', marginTop: space(4) },
    body: { ...type.small, textAlign: 'center', marginTop: space(1), maxWidth: 300 },
    action: { width: '100%', alignItems: 'center', marginTop: space(5) },
  }),
);
