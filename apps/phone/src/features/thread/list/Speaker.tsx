import { StyleSheet } from 'react-native';
import { Text } from '#/design/text/Text';

/** Says whose words follow, to people who can't see it. As headings, these lead their screen reader from turn to turn. */
export const Speaker = ({ name }: { name: 'You' | 'Ruvo' }) => (
  <Text role="heading" aria-level={2} numberOfLines={1} style={styles.unseen}>
    {name}
  </Text>
);

const styles = StyleSheet.create({
  unseen: { position: 'absolute', width: 1, height: 1, overflow: 'hidden', color: 'transparent' },
});
