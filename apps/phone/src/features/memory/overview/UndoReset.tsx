/*
 * Tells that memory was reset, when that was and until which day it can be brought back, with a
 * button to do so. It draws only what it is given: the owner decides whether the card stands, sets
 * `busy` and carries out the undo.
 */
import type { ResetUndo } from '@ruvo/protocol/memory/memory-records';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Icon } from '#/design/icons/Icon';
import { Card } from '#/design/surfaces/Card';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { BesideLine } from '#/features/approvals/BesideLine';
import { dateWords } from '#/features/memory/date-words';
import { trf } from '#/i18n/lookup';

interface UndoResetProps {
  undo: ResetUndo;
  busy: boolean;
  onUndo: (id: string) => void;
}

/**
 * The press sends back the `id` it was drawn with, so the owner undoes the very reset this card
 * tells of. `expires` is only put into words: no clock is checked here.
 */
export const UndoReset = ({ undo: { id, at, expires }, busy, onUndo }: UndoResetProps) => (
  <Card style={styles.card}>
    <View style={styles.line}>
      <BesideLine>
        <Icon name="arrow-undo-outline" size={16} color={colors.textDim} />
      </BesideLine>
      <Text style={[type.body, styles.text]}>
        {verbatim(trf('Memory was reset {time}.', { time: dateWords(at, 'time') }))}
      </Text>
    </View>
    <Button
      kind="secondary"
      title={verbatim(trf('Undo reset (until {date})', { date: dateWords(expires, 'day') }))}
      busy={busy}
      onPress={() => onUndo(id)}
    />
  </Card>
);

const styles = StyleSheet.create({
  card: { gap: space(3), marginTop: space(5) },
  line: { flexDirection: 'row', gap: space(2) },
  text: { flex: 1 },
});
