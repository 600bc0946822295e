import { fmtDateTime } from '@ruvo/client/time/time-formats';
import type { Trigger } from '@ruvo/protocol/time/triggers';
import { StyleSheet } from 'react-native';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { inOnePiece } from '#/i18n/in-one-piece';
import { usePreview } from './usePreview';

/** When it would run next, or what would have set it off. */
export function NextRuns({ id, trigger }: { id: string; trigger: Trigger | null }) {
  const { times, matches } = usePreview(id, trigger);
  const parts = times.length > 0 ? times.map((time) => fmtDateTime(time)) : matches;
  if (trigger === null || trigger.type === 'location') return null;
  const intro = textOf(times.length > 0 ? 'Next' : 'Would have matched');
  return (
    // It keeps its place while there is nothing to say.
    <Text style={styles.next}>
      {verbatim(parts.length > 0 ? `${intro}: ${parts.map(inOnePiece).join(' · ')}` : ' ')}
    </Text>
  );
}

const styles = themed(() =>
  StyleSheet.create({ next: { ...type.small, marginTop: space(3), paddingHorizontal: space(4) } }),
);
