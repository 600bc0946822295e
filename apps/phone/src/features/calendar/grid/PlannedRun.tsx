import { isSameDay, minutesOfDay } from '@ruvo/client/time/days';
import { fmtTime } from '@ruvo/client/time/time-formats';
import type { AutomationOccurrence } from '@ruvo/protocol/time/automations';
import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { trf } from '#/i18n/lookup';
import { blockLook } from './block-look';
import { GUTTER, yOf } from './grid-drags';
import { WholeWords } from './WholeWords';

interface PlannedRunProps {
  run: AutomationOccurrence;
  days: readonly number[];
  colW: number;
  onOpen: (run: AutomationOccurrence) => void;
}

/** What the assistant will do by itself. It leaves the day's own events their place. */
export const PlannedRun = memo(function PlannedRun({ run, days, colW, onOpen }: PlannedRunProps) {
  const at = Date.parse(run.at);
  const index = days.findIndex((day) => isSameDay(day, at));
  if (index < 0) return null;
  return (
    <Press
      scale={0.98}
      accessibilityLabel={verbatim(trf('Ruvo task {name} at {time}', { name: run.name, time: fmtTime(at) }))}
      onPress={() => onOpen(run)}
      style={[
        blockLook.block,
        styles.run,
        {
          top: yOf(minutesOfDay(at)),
          start: GUTTER + (index + 0.45) * colW,
          width: 0.55 * colW - 3,
        },
      ]}
    >
      <WholeWords text={`✦ ${run.name}`} style={styles.name} />
    </Press>
  );
});

const styles = themed(() =>
  StyleSheet.create({
    run: {
      height: 18,
      justifyContent: 'center',
      paddingHorizontal: 4,
      borderWidth: borderW,
      borderColor: colors.borderStrong,
      backgroundColor: colors.surface2,
    },
    name: { fontSize: 11, fontWeight: weight.regular, color: colors.textDim },
  }),
);
