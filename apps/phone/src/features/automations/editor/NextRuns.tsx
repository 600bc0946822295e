import { fmtDateTime } from '@ruvo/client/time/time-formats';
import type { Trigger } from '@ruvo/protocol/time/triggers';
import { StyleSheet } from 'react-native';
import { useEachSecond } from '#/design/motion/useEachSecond';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { inOnePiece } from '#/i18n/in-one-piece';
import { named } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';
import { ostrel } from '#/state/connection/ostrel';
import { hasPassed } from './automation-form';
import { usePreview } from './usePreview';

/** A line breaks between dates only. In Chinese, Japanese and Korean, it would also break after any letter. */
const unbroken = (date: string) => date.replaceAll(' ', '\u00A0').replace(/[\u3000-\uD7FF]/g, '$&\u2060');

/** When it would run next, or what would have set it off. */
export function NextRuns({ id, trigger }: { id: string; trigger: Trigger | null }) {
  const { times, matches } = usePreview(id, trigger);
  const isOver = useEachSecond(trigger?.type === 'at', () => hasPassed(trigger, ostrel.serverTime.now()));
  if (trigger === null || trigger.type === 'location') return null;
  const dates = times.map((time) => unbroken(fmtDateTime(time)));
  const items = (dates.length > 0 ? dates : matches).map(inOnePiece).join(' · ');
  const line = times.length > 0 ? trf('Next: {items}', { items }) : named(tr('Would have matched'), items);
  return (
    <>
      <Live>{isOver ? <Text style={styles.next}>This time has passed.</Text> : null}</Live>
      {/* It keeps its place while there is nothing to say. */}
      {isOver ? null : <Text style={styles.next}>{verbatim(items ? line : ' ')}</Text>}
    </>
  );
}

const styles = themed(() =>
  StyleSheet.create({ next: { ...type.small, marginTop: space(3), paddingHorizontal: space(4) } }),
);
