/*
 * Shows the interests as chips that can be switched on and off, above a short look at the tips.
 * The choice is kept in the sheet's own state until one of three ways out hands it to onAnswer:
 * Skip, Continue or closing the sheet. Saving and hiding are left to the parent, which controls
 * the sheet through open.
 */
import { INTERESTS, type Interest } from '@ruvo/protocol/account/interests';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Ruvo } from '#/design/brand/Ruvo';
import { Button } from '#/design/buttons/Button';
import { FilterChip } from '#/design/buttons/FilterChip';
import { IconTile } from '#/design/icons/IconTile';
import { Stagger } from '#/design/motion/Stagger';
import { Sheet } from '#/design/overlays/Sheet';
import { Text } from '#/design/text/Text';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { INTEREST_LABELS } from './interests';
import { TIPS } from './tips';

interface InterestsSheetProps {
  open: boolean;
  /**
   * An empty list means that nothing was chosen, whether by Skip or by going on without a chip.
   * The order isn't fixed: closing the sheet gives the interests in the order in which they were
   * tapped.
   */
  onAnswer: (interests: Interest[]) => void;
}

/** Asks a newcomer what to help with. */
export function InterestsSheet({ open, onAnswer }: InterestsSheetProps) {
  // Lives as long as the component is mounted, not just while the sheet is open: setting open to
  // false doesn't empty it.
  const [chosen, setChosen] = useState<Interest[]>([]);
  // Works from the state before it, so that quick taps in a row each count. With email and travel
  // chosen, tapping email leaves travel, and tapping email again gives travel, email.
  const toggle = (interest: Interest) =>
    setChosen((before) =>
      before.includes(interest) ? before.filter((other) => other !== interest) : [...before, interest],
    );
  // The ways out differ in what they hand over. Closing keeps the chips chosen so far, Skip drops
  // them, and Continue filters INTERESTS, which puts them in the offered order: travel tapped
  // before email still comes out in the order of that list.
  return (
    <Sheet
      open={open}
      onClose={() => onAnswer(chosen)}
      uninvited
      title="Hi, I'm Ruvo"
      picture={<Ruvo pose="wave" size={104} float />}
      testID="interests"
      footer={
        <View style={styles.footer}>
          <Button title="Skip" kind="ghost" onPress={() => onAnswer([])} />
          <Button
            title="Continue"
            style={{ flex: 1 }}
            onPress={() => onAnswer(INTERESTS.filter((interest) => chosen.includes(interest)))}
          />
        </View>
      }
    >
      <Text style={styles.lead}>What would you like help with? Pick a few.</Text>
      <View style={styles.chips}>
        {INTERESTS.map((interest, index) => (
          <Stagger key={interest} i={index} style={{ maxWidth: '100%' }}>
            <FilterChip
              label={INTEREST_LABELS[interest]}
              selected={chosen.includes(interest)}
              onPress={() => toggle(interest)}
            />
          </Stagger>
        ))}
      </View>
      <View style={styles.tips}>
        <Text role="heading" aria-level={3} style={styles.heading}>
          What Ruvo can do
        </Text>
        {TIPS.map(({ id, icon, title }) => (
          <View key={id} style={styles.tip}>
            <IconTile icon={icon} />
            <Text numberOfLines={2} style={styles.title}>
              {title}
            </Text>
          </View>
        ))}
      </View>
      <Text style={styles.note}>You can open this again from Settings.</Text>
    </Sheet>
  );
}

/**
 * Chips wrap onto further rows, and each is held to the full width at most, so that a long label
 * can't push past the sheet.
 */
const styles = themed(() =>
  StyleSheet.create({
    lead: { ...type.body, color: colors.textDim, textAlign: 'center' },
    chips: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      justifyContent: 'center',
      gap: space(2),
      marginTop: space(5),
    },
    tips: {
      gap: space(3),
      marginTop: space(6),
      padding: space(4),
      borderRadius: radius.lg,
      backgroundColor: colors.hover,
    },
    heading: { ...type.small, color: colors.textDim },
    tip: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
    title: { ...type.body, flex: 1 },
    note: { ...type.caption, color: colors.textDim, textAlign: 'center', marginTop: space(3) },
    footer: { flexDirection: 'row', gap: space(2) },
  }),
);
