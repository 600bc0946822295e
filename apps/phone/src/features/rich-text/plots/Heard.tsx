import { StyleSheet } from 'react-native';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';

/** A sentence for screen readers alone. It is spoken when it changes, so it must be there before there is anything to say. */
export const Heard = ({ children }: { children: string }) => (
  <Live style={styles.unseen}>
    <Text>{verbatim(children)}</Text>
  </Live>
);

const styles = StyleSheet.create({
  unseen: { position: 'absolute', width: 1, height: 1, overflow: 'hidden', pointerEvents: 'none' },
});
