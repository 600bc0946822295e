/*
 * Shows the steps of a route as a numbered list that folds away under a line with their count.
 * Pressing that line flips a kept choice, which drives the chevron, the expanded state for screen
 * readers and the Collapse together. The sentence and the length of a step come from map-words.
 */
import type { MapStep } from '@ruvo/client/results/map';
import { use } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { RoundMark } from '#/design/icons/RoundMark';
import { TurningChevron } from '#/design/icons/TurningChevron';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { height, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { CardPlace } from '#/features/thread/results/card-place';
import { Collapse } from '#/features/thread/steps/Collapse';
import { trn } from '#/i18n/lookup';
import { useKeptChoice } from '#/state/kept-choice';
import { stepLength, stepText } from './map-words';

/** The way turn by turn, for those who open it. */
export function RouteSteps({ steps }: { steps: MapStep[] }) {
  // The key holds the card's place from context, so that cards in different places don't share one
  // choice. Until a choice has been made the value is undefined, and the default keeps the list
  // closed.
  const [open = false, setOpen] = useKeptChoice(`steps ${use(CardPlace)}`);
  return (
    <View>
      <Press scale={0.99} expanded={open} onPress={() => setOpen(!open)} style={styles.toggle}>
        <Text style={styles.title}>{verbatim(trn(steps.length, 'one:{n} step|other:{n} steps'))}</Text>
        <TurningChevron open={open} size={14} />
      </Press>
      <Collapse open={open}>
        <View style={styles.steps}>
          {steps.map((step, index) => (
            <View key={index} style={styles.step}>
              <RoundMark label={String(index + 1)}>{index + 1}</RoundMark>
              <Text style={styles.text}>{verbatim(stepText(step))}</Text>
              <Text style={styles.length}>{verbatim(stepLength(step.distance_m))}</Text>
            </View>
          ))}
        </View>
      </Collapse>
    </View>
  );
}

/**
 * The step's text takes the room that the number and the length leave, which puts the lengths at
 * the far edge, and digits of equal width keep them in line there.
 */
const styles = themed(() =>
  StyleSheet.create({
    toggle: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      minHeight: height.lg,
      borderRadius: radius.sm,
    },
    title: { ...type.ui, fontWeight: weight.medium },
    steps: { gap: space(3), paddingVertical: space(2) },
    step: { flexDirection: 'row', gap: space(3) },
    text: { ...type.ui, flex: 1 },
    length: { ...type.small, fontVariant: ['tabular-nums'] },
  }),
);
