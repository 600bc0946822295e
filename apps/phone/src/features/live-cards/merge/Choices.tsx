/*
 * Offers three ways to settle a conflict at once and a fourth button to edit it by hand. It stores
 * nothing: the parent gets the pick or the wish to edit, and decides what follows.
 */
import type { HunkPick } from '@ruvo/protocol/live-cards/card-values';
import { StyleSheet, View } from 'react-native';
import { space } from '#/design/theme';
import { lt } from '#/i18n/live-texts';
import { HunkButton } from './HunkButton';
import { OriginDot } from './OriginLabel';
import type { Origin } from './resolved-lines';

interface ChoicesProps {
  /** Of the conflict. */
  number: number;
  onPick: (pick: HunkPick) => void;
  onEdit: () => void;
}

/**
 * Each entry holds the pick to report, the key of its title and the origins whose dots lead the
 * button. "both" therefore gets two dots, ours before theirs. The const assertion keeps the keys
 * literal, and satisfies checks them without widening them.
 */
const PICKS = [
  ['ours', 'keepMine', ['ours']],
  ['theirs', 'keepTheirs', ['theirs']],
  ['both', 'keepBoth', ['ours', 'theirs']],
] as const satisfies [HunkPick, string, Origin[]][];

/** What can be done with an open conflict. */
export const Choices = ({ number, onPick, onEdit }: ChoicesProps) => (
  <View style={styles.choices}>
    {PICKS.map(([pick, title, origins]) => (
      <HunkButton
        key={pick}
        title={lt(title)}
        number={number}
        leading={
          <View style={styles.dots}>
            {origins.map((origin) => (
              <OriginDot key={origin} origin={origin} />
            ))}
          </View>
        }
        onPress={() => onPick(pick)}
        style={styles.choice}
      />
    ))}
    <HunkButton title={lt('edit')} number={number} onPress={onEdit} style={styles.choice} />
  </View>
);

/**
 * Two bases of 45% and the gap fit on one line where a third doesn't, so the four buttons wrap
 * into two rows.
 */
const styles = StyleSheet.create({
  // Two beside each other, as wide as a thumb likes them.
  choices: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2), marginTop: space(1) },
  choice: { flexGrow: 1, flexBasis: '45%', paddingHorizontal: space(2) },
  dots: { flexDirection: 'row', gap: 3 },
});
