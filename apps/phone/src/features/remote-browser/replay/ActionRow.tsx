/*
 * Draws one step of the replay as a pressable row: an icon, a sentence about the deed, and a
 * spinner or the time it took. The wording comes from the tool call, while the state and the name
 * of what was pressed come from the step. The row keeps no state of its own and reports a press by
 * its index.
 */
import type { BrowserStepFrame } from '@ruvo/client/transcript/browser-steps';
import { describeTool } from '@ruvo/client/transcript/tool-descriptions';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { StyleSheet } from 'react-native';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { IconTile } from '#/design/icons/IconTile';
import { Spinner } from '#/design/status/Spinner';
import { CHROME_MAX_SCALE, ROW_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { deedText } from '#/i18n/deed-text';
import { durationText } from '#/i18n/duration-text';
import { say } from '#/i18n/say';
import { toolIcon } from './tool-icon';

interface ActionRowProps {
  index: number;
  step: BrowserStepFrame;
  /** It is shown. */
  chosen: boolean;
  /** The replay has got as far. */
  past: boolean;
  call?: ToolStep;
  onPress: (index: number) => void;
}

/** Where the target stands, which is drawn fainter. */
const PLACE = '\uFFFC';

/** A step of the replay, in words. */
export function ActionRow({ index, step, chosen, past, call, onPress }: ActionRowProps) {
  // A step whose call isn't found is still described, as `browser_other`.
  const words = describeTool(call?.name ?? 'browser_other', call?.args, call?.preview, say);
  const isNamed = step.action.kind === 'click' || step.action.kind === 'select';
  // For clicks and selections the step's own target wins; if it is missing or empty, the one from
  // the tool's description serves.
  const target = (isNamed && step.target) || words.target;
  const isRunning = step.status === 'running';
  const phrase = isRunning ? words.running : words.done;
  // The sentence is made with a mark in place of the target, then cut there, so the target can
  // stand wherever the phrase wants it. "Pressed", mark, "twice" gives "Pressed " and " twice".
  // Without a target there is no mark, and `before` holds the whole sentence.
  const [before = '', after = ''] = deedText(phrase, target && PLACE).split(PLACE);
  // Zero stands for unknown and shows no time. A call from 1000 to 3500 gives 2500.
  const time = call?.startedAt !== undefined && call.endedAt !== null ? call.endedAt - call.startedAt : 0;
  const color = chosen || past ? colors.text : colors.textDim;
  // Kept apart from the haptic tap, so that `onActivate` chooses the row without one.
  const choose = () => onPress(index);
  return (
    <Target
      label={verbatim(deedText(words.done, target))}
      selected={chosen}
      busy={isRunning}
      onPress={() => {
        tap();
        choose();
      }}
      onActivate={choose}
      style={({ pressed }) => [styles.row, (chosen || pressed) && { backgroundColor: colors.hover }]}
    >
      <IconTile icon={toolIcon(words.icon)} size={24} color={colors.textDim} />
      <Text
        numberOfLines={useMostLines(1)}
        maxFontSizeMultiplier={ROW_MAX_SCALE}
        style={[styles.text, { color }, chosen && { fontWeight: weight.medium }]}
      >
        {verbatim(before)}
        {target ? <Text style={{ color: colors.textDim }}>{verbatim(target)}</Text> : null}
        {verbatim(after)}
      </Text>
      {isRunning ? (
        <Spinner size={12} color={colors.textDim} />
      ) : time > 0 ? (
        <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.time}>
          {verbatim(durationText(time))}
        </Text>
      ) : null}
    </Target>
  );
}

/**
 * The text takes the width that is left, which keeps the spinner or the time at the end of the
 * row.
 */
const styles = themed(() =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2.5),
      minHeight: height.lg,
      paddingHorizontal: space(2),
      borderRadius: radius.sm,
    },
    text: { ...type.ui, flex: 1 },
    time: { ...type.caption, fontVariant: ['tabular-nums'] },
  }),
);
