/*
 * Draws one step as a line that can be pressed: its icon, its words, the answer to its approval, a
 * small screenshot and a mark for how it ended. The words come from stepWords, with a file's real
 * name put in once its metadata is there. The same state feeds the label for screen readers,
 * through endOf, and the visible mark, through EndMark. Progress follows below the line while the
 * step runs. Whether the row is open is decided by the parent.
 */
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { memo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { Glyph } from '#/design/icons/Glyph';
import { GlyphTile } from '#/design/icons/GlyphTile';
import { toolGlyph } from '#/design/icons/tool-glyphs';
import { useHeir } from '#/design/motion/useHeir';
import { Spinner } from '#/design/status/Spinner';
import { CHROME_MAX_SCALE, ROW_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { useFileMeta } from '#/features/files/cache/useFileMeta';
import { deedText } from '#/i18n/deed-text';
import { tr } from '#/i18n/lookup';
import { hasFailed, isUnsure } from './group-rows';
import { StepProgress } from './StepProgress';
import { StepShot } from './StepShot';
import { stepWords } from './step-words';

interface StepRowProps {
  c: ToolStep;
  /** Its detail is shown. */
  open: boolean;
  /** What that needs is on its way. */
  isComing?: boolean;
  /**
   * Gets the step's id, so that one handler can serve all rows. Without it the row is disabled.
   */
  onPress?: (stepId: string) => void;
  /** A control of its own at the end of the line. */
  right?: ReactNode;
  /** What became of the step's approval. */
  answered?: string;
}

/**
 * A redraw is skipped only while all props are shallowly equal, so a control built anew for
 * `right` redraws the row each time.
 */
export const StepRow = memo(({ c, open, isComing, onPress, right, answered }: StepRowProps) => {
  const { icon, phrase, target, fileId } = stepWords(c);
  const { value: info } = useFileMeta(fileId);
  // The target from the step's own words stands in until the file's name is known.
  const text = deedText(phrase, info?.name ?? target);
  const running = c.status === 'running';
  // An answer is held back until the step has stopped running, from the label as well as from the
  // line.
  const answer = running ? undefined : answered;
  const heir = useHeir(answer);
  // On the darker ground of an open row dim words would be hard to read.
  const color = hasFailed(c) ? colors.dangerText : open ? colors.text : colors.textDim;
  // Only this tool's results put a picture on the row, and only when they name a screenshot file.
  const shot = c.name === 'computer_use' && c.result?.screenshotFile;
  // More than one line allowed means large text: the words and the answer are then stacked, and
  // the 60% limit on the words is dropped.
  const mostLines = useMostLines(1) ?? 1;
  const isLarge = mostLines > 1;
  return (
    <View {...(answer && heir)}>
      <View style={styles.line}>
        <Target
          label={verbatim([text, answer, endOf(c)].filter(Boolean).join(', '))}
          expanded={open}
          busy={running || isComing}
          disabled={!onPress}
          hitSlop={{ top: space(1), bottom: space(1) }}
          onPress={() => {
            // The haptic belongs to the press alone. onActivate calls the same handler without it.
            tap();
            onPress?.(c.id);
          }}
          onActivate={() => onPress?.(c.id)}
          style={({ pressed }) => [
            styles.row,
            (pressed || open) && { backgroundColor: colors.hover },
            Boolean(right) && { marginEnd: space(1) },
          ]}
        >
          <GlyphTile name={toolGlyph(icon)} size={TILE} color={color} />
          <View style={[styles.words, isLarge && styles.stacked]}>
            <Text
              numberOfLines={mostLines}
              maxFontSizeMultiplier={ROW_MAX_SCALE}
              style={[styles.text, { color }, answer && !isLarge && styles.whole]}
            >
              {verbatim(text)}
            </Text>
            {answer ? (
              <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.answer}>
                {verbatim(answer)}
              </Text>
            ) : null}
          </View>
          {shot ? <StepShot file={shot} /> : null}
          <View style={styles.end}>
            {running || isComing ? <Spinner size={12} color={colors.textDim} /> : <EndMark c={c} />}
          </View>
        </Target>
        {right}
      </View>
      {running && c.progress ? (
        <View style={styles.progress}>
          <StepProgress {...c.progress} />
        </View>
      ) : null}
    </View>
  );
});

export const StepPill = StepRow;

/**
 * The last word of the row's label. A failed step that somebody stopped gives "stopped", any other
 * failed one "failed".
 */
function endOf(c: ToolStep) {
  const { status, stopped } = c;
  // A step whose result is still partial may turn out either way, so nothing is claimed about it.
  if (status === 'running' || isUnsure(c)) return undefined;
  if (status === 'done') return tr('done');
  return tr(stopped ? 'stopped' : 'failed');
}

/**
 * Drawn when no spinner is. A stopped step with the status "failed" has the x too, but in the pale
 * colour, since hasFailed leaves it out.
 */
function EndMark({ c }: { c: ToolStep }) {
  if (isUnsure(c)) return null;
  return (
    <Glyph
      name={c.status === 'failed' ? 'x' : 'check'}
      size={14}
      stroke={2.2}
      color={hasFailed(c) ? colors.dangerText : colors.placeholder}
    />
  );
}

/** The room around the row's content, which itself is in line with the text above and below the steps. */
const INSET = 6;
const TILE = 24;
/**
 * Also the space between the words and the answer. TEXT_START is 24 + 10 = 34, which sets the
 * progress under the words, so a change here moves both.
 */
const GAP = 10;

/** Where the row's text begins. */
export const TEXT_START = TILE + GAP;

/**
 * The row's padding of INSET is undone by an equal negative margin: the hover ground reaches 6
 * beyond the content on either side, and the content stays in line. This is why TEXT_START needs
 * no INSET in it.
 */
const styles = themed(() =>
  StyleSheet.create({
    line: { flexDirection: 'row', alignItems: 'center' },
    row: {
      flex: 1,
      flexDirection: 'row',
      alignItems: 'center',
      gap: GAP,
      minHeight: height.md,
      paddingHorizontal: INSET,
      marginHorizontal: -INSET,
      borderRadius: radius.sm,
    },
    words: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: GAP },
    /** Large words need the line for themselves. */
    stacked: { flexDirection: 'column', alignItems: 'stretch', gap: 0, paddingVertical: space(1) },
    text: { ...type.ui, flexShrink: 1, minWidth: 0 },
    /** What the step did matters more than the answer beside it, which is cut first. */
    whole: { flexShrink: 0, maxWidth: '60%' },
    answer: { ...type.caption, flexShrink: 1 },
    end: { width: 14, alignItems: 'center' },
    progress: { marginStart: TEXT_START, marginBottom: space(2) },
  }),
);
