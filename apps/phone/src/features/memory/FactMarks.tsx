/*
 * Draws up to two pills from what factMarks works out, one for privacy and one for how long the
 * fact holds, and nothing for a fact with neither.
 */
import type { MemoryFact } from '@ruvo/protocol/memory/memory-records';
import { StyleSheet, View } from 'react-native';
import { Pill } from '#/design/status/Pill';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { factMarks } from './fact-words';

/** Whether a fact is private, and until when it holds. */
export function FactMarks({ fact }: { fact: MemoryFact }) {
  const marks = factMarks(fact);
  if (!marks.private && !marks.temporary) return null;
  // A past fact fades only if it isn't private, since the opacity would dim the private pill too.
  return (
    <View style={[styles.marks, marks.past && !marks.private && styles.past]}>
      {marks.private ? <Pill label="Private" icon="lock-closed" /> : null}
      {marks.temporary ? <Pill label={verbatim(marks.temporary)} icon="time-outline" /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  marks: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2), marginTop: space(1) },
  past: { opacity: 0.6 },
});
