/*
 * Draws one teammate as a pressable row with avatar, name, a short description and a chip for the
 * stage. If the caller passes `onTask`, a button for giving a task takes the place of the chevron.
 * `stageTone` is exported so that other places can color a stage in the same way.
 */
import { stageInfo } from '@ruvo/client/organization/teammate-rules';
import type { WorkAgent } from '@ruvo/protocol/organization/work-records';
import { StyleSheet, View } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { Press } from '#/design/buttons/Press';
import { Chevron } from '#/design/icons/Chevron';
import { rowLayout, textsLayout } from '#/design/surfaces/Row';
import { RowTexts } from '#/design/surfaces/RowTexts';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { speak } from '#/design/text/speak';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius } from '#/design/theme';
import { themed } from '#/design/themed';
import { Avatar } from '#/design/work-kit/Avatar';
import { Chip } from '#/design/work-kit/Chip';
import { trf } from '#/i18n/lookup';

interface TeammateRowProps {
  a: WorkAgent;
  /** Nothing stands above it. */
  first: boolean;
  /**
   * Runs for the main part of the row only. The task button stands beside that area, not inside
   * it, so pressing the button doesn't also open the teammate.
   */
  onPress: () => void;
  /** Gives it a task. */
  onTask?: () => void;
}

/** With less, they stand above the stage. */
const TEXTS_WIDTH = 96;

/** What a teammate does, in its own words. */
const aboutTeammate = ({ summary, job = '' }: WorkAgent) => summary || (job.split(/[.\n]/, 1)[0] ?? '');

/** The accent is for what can be pressed. */
export const stageTone = (stage: string) => {
  // A stage whose tone is `accent` comes out as `dim`; every other tone passes through unchanged.
  const { tone } = stageInfo(stage);
  return tone === 'accent' ? 'dim' : tone;
};

export function TeammateRow({ a, first, onPress, onTask }: TeammateRowProps) {
  const { label } = stageInfo(a.stage);
  // An empty summary gives way to the job text up to its first full stop or line break: "Sorts
  // mail. Files it." becomes "Sorts mail". Without a summary or a job the subtitle is an empty
  // string.
  const about = verbatim(aboutTeammate(a));
  // Grows with the reader's font size, as a fixed 96 would hold fewer letters the larger they get.
  // At a scale of 1.25 it is 120.
  const width = TEXTS_WIDTH * useFontScale(ROW_MAX_SCALE);
  return (
    <View style={[styles.row, !first && styles.separated]}>
      <Press
        scale={0.99}
        accessibilityLabel={speak(verbatim(a.name), label)}
        value={about}
        actions={onTask && [{ name: 'task', label: 'Give a task', run: onTask }]}
        onPress={onPress}
        style={[rowLayout, styles.press]}
      >
        <Avatar agent name={a.name} />
        <View style={textsLayout}>
          <RowTexts title={verbatim(a.name)} subtitle={about} lines={1} width={width} />
          <Chip label={label} tone={stageTone(a.stage)} />
        </View>
        {onTask ? null : <Chevron />}
      </Press>
      {onTask ? (
        <IconButton
          icon="add"
          size={32}
          bg={colors.hover}
          label={verbatim(trf('Give {name} a task', { name: a.name }))}
          onPress={onTask}
        />
      ) : null}
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
    separated: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
    press: { flex: 1, borderRadius: radius.sm },
  }),
);
