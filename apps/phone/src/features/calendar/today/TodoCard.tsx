import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { Card } from '#/design/surfaces/Card';
import { radius } from '#/design/theme';

/** The surface of a list of todos. Whatever is drawn aside or along in it stays within its edges. */
export const TodoCard = ({ children }: PropsWithChildren) => (
  <Card style={styles.card}>
    <View style={styles.inside}>
      <View style={styles.rows}>{children}</View>
    </View>
  </Card>
);

const styles = StyleSheet.create({
  card: { padding: 0 },
  // Apart from the card, whose shadow it would cut off.
  inside: { overflow: 'hidden', borderRadius: radius.lg },
  // Each row begins with a line, and the first one needs none.
  rows: { marginTop: -StyleSheet.hairlineWidth },
});
