/*
 * Shows a planned automation run as a small button at its time of day, in the later part of its
 * day's column. The name is shrunk to fit and gives way to a lone star when it would become too
 * small. A press hands the run back to the parent.
 */
import { isSameDay, minutesOfDay } from '@ruvo/client/time/days';
import { fmtLongDay, fmtTime } from '@ruvo/client/time/time-formats';
import type { AutomationOccurrence } from '@ruvo/protocol/time/automations';
import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { useWordWidth } from '#/design/text/useWordWidth';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { trf } from '#/i18n/lookup';
import { BLOCK_MAX_SCALE, blockLook } from './block-look';
import { heightOf } from './event-place';
import { type Grid, xOf, yOf } from './grid-drags';
import { WholeWords } from './WholeWords';

interface PlannedRunProps {
  run: AutomationOccurrence;
  grid: Grid;
  onOpen: (run: AutomationOccurrence) => void;
}

const FONT_SIZE = 11;
/**
 * Padding at either side of the name. It is taken off twice when the font size is worked out, so
 * both places must use the same value.
 */
const SIDE = 4;
/** Smaller letters can't be read: then the star stands alone. */
const SMALLEST = 9;

/** What the assistant will do by itself. It leaves the day's own events their place. */
export const PlannedRun = memo(function PlannedRun({ run, grid, onOpen }: PlannedRunProps) {
  const at = Date.parse(run.at);
  // The star stays with the first word.
  const wordWidth = useWordWidth(verbatim(`✦.${run.name}`), FONT_SIZE, BLOCK_MAX_SCALE);
  // A run outside the days shown draws nothing. This return has to stay below the hook above,
  // which must run on every render.
  const index = grid.days.findIndex((day) => isSameDay(day, at));
  if (index < 0) return null;
  // The block begins at 0.45 of the column and ends 3 before its edge. In a column of 100 it runs
  // from 45 to 97 and leaves the first 45 to events.
  const width = 0.55 * grid.colW - 3;
  // Shrinks the text in proportion and never enlarges it. With 44 of room, a measured width of 50
  // gives 9.68 and keeps the name; 60 gives 8.07, and just the star remains.
  const fontSize = Math.min(FONT_SIZE, (FONT_SIZE * (width - 2 * SIDE)) / wordWidth);
  const hasName = fontSize >= SMALLEST;
  // A run has a moment but no length, so heightOf(0) gives it the least height, which grows with
  // the text.
  return (
    <Press
      scale={0.98}
      accessibilityLabel={verbatim(trf('Ruvo task {name} at {time}', { name: run.name, time: fmtTime(at) }))}
      value={verbatim(fmtLongDay(at))}
      onPress={() => onOpen(run)}
      style={[
        blockLook.block,
        styles.run,
        hasName ? styles.named : styles.starred,
        {
          top: yOf(minutesOfDay(at), grid.scale),
          height: heightOf(0, grid.scale),
          start: xOf(index + 0.45, grid),
          width,
        },
      ]}
    >
      {/* Hardly a word fits beside the star, and isn't to go below it for that. */}
      <WholeWords
        text={hasName ? `✦\u00A0${run.name}` : '✦'}
        style={[styles.name, hasName && { fontSize }]}
      />
    </Press>
  );
});

const styles = themed(() =>
  StyleSheet.create({
    run: {
      justifyContent: 'center',
      borderWidth: borderW,
      borderColor: colors.borderStrong,
      backgroundColor: colors.surface2,
    },
    named: { paddingHorizontal: SIDE },
    starred: { alignItems: 'center' },
    name: { fontSize: FONT_SIZE, fontWeight: weight.regular, color: colors.textDim },
  }),
);
