import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';

interface AskFirstProps {
  /** In the reader's language. */
  question: string;
  /** On the button that takes something away. */
  action: string;
  busy: boolean;
  disabled: boolean;
  onKeep: () => void;
  onSure: () => void;
}

/** Asks in its place before something is taken away for good. */
export const AskFirst = ({ question, action, busy, disabled, onKeep, onSure }: AskFirstProps) => (
  <>
    <Text style={type.small}>{verbatim(question)}</Text>
    <View style={styles.pair}>
      <Button kind="secondary" size="sm" title="Keep" disabled={disabled} onPress={onKeep} />
      <Button kind="danger" size="sm" title={action} busy={busy} disabled={disabled} onPress={onSure} />
    </View>
  </>
);

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', justifyContent: 'flex-end', gap: space(2) },
});
