/*
 * Shows a count and a bar over a list of steps, and a line for those left out. The count and the
 * bar are taken from all steps, while the list may be only the part that stepsInSight picks for a
 * compact card. `first` ties the two together: it turns a place in the shown part back into a
 * place among all, for the keys and the numbers.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { StyleSheet, View } from 'react-native';
import { ProgressBar } from '#/design/status/ProgressBar';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { useCard } from '#/features/live-cards/card/card-scope';
import { FirstLine } from '#/features/thread/steps/FirstLine';
import { lt } from '#/i18n/live-texts';
import { look } from './card-look';
import { More } from './More';
import { StepMark } from './StepMark';
import { stepsInSight } from './steps-in-sight';

/** How far something has come. */
export function Progress({ n: { steps } }: { n: NodeOf<'progress'> }) {
  const { first, shown, rest } = stepsInSight(steps, useCard().compact);
  // Skipped steps count neither as done nor as still to do: with two done, one skipped and one
  // pending it reads 2 of 3. If all are skipped, or there are none, this is 0, and the bar gets a
  // share of 0 instead of a division by zero.
  const total = steps.filter(({ status }) => status !== 'skipped').length;
  const done = steps.filter(({ status }) => status === 'done').length;
  return (
    <View>
      <View style={styles.head}>
        <Text
          aria-live="polite"
          maxFontSizeMultiplier={CHROME_MAX_SCALE}
          style={[look.caption, styles.count]}
        >
          {verbatim(lt('stepsDone', { done, total }))}
        </Text>
        <ProgressBar share={total > 0 ? done / total : 0} />
      </View>
      <View style={styles.steps}>
        {shown.map((step, index) => (
          <Step key={first + index} {...step} number={first + index + 1} />
        ))}
      </View>
      <More n={rest} />
    </View>
  );
}

/**
 * The number is the step's place among all, from one. If the shown part starts at index 3, its
 * first step is number 4.
 */
type StepProps = NodeOf<'progress'>['steps'][number] & { number: number };

/**
 * The row is spoken as one text of label, status and detail, so the status is heard as well as
 * seen in the mark. An absent detail is passed on as it is, without going through `verbatim`.
 */
const Step = ({ label, detail, status, number }: StepProps) => (
  <View
    {...spokenAs(speak(verbatim(label), verbatim(lt(status)), detail && verbatim(detail)))}
    aria-busy={status === 'running'}
    style={[look.line, status === 'skipped' && styles.skipped]}
  >
    <FirstLine height={type.ui.lineHeight}>
      <StepMark status={status} number={number} />
    </FirstLine>
    <View style={look.fill}>
      <Text
        style={[
          look.text,
          styles.label,
          status === 'running' && styles.running,
          status === 'failed' && { color: colors.dangerText },
        ]}
      >
        {verbatim(label)}
      </Text>
      {detail ? <Text style={look.detail}>{verbatim(detail)}</Text> : null}
    </View>
  </View>
);

/**
 * In a step's text `running` comes after `label`, so its stronger colour replaces the dim one.
 * Turning the two round would leave the running step as dim as the others.
 */
const styles = themed(() =>
  StyleSheet.create({
    head: { gap: space(1.5), marginBottom: space(3) },
    count: { alignSelf: 'flex-end' },
    steps: { gap: space(2.5) },
    skipped: { opacity: 0.55 },
    label: { color: colors.textDim },
    running: { fontWeight: weight.medium, color: colors.text },
  }),
);
