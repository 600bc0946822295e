/*
 * Folds a question that can't be answered here into a row that opens on a press. Title, subject
 * and result stay visible in both states, while description, command and cost are added only when
 * open. All words are derived from the approval on each render, and the one thing remembered is
 * whether the row is open. A row that replaces a question seen on screen fades in and takes over
 * through `useHeir`; one that was settled from the start simply appears.
 */
import { questionKey } from '@ruvo/client/transcript/approval-answers';
import type { TurnApproval } from '@ruvo/client/transcript/turns';
import { StyleSheet, View } from 'react-native';
import Animated, { FadeOut } from 'react-native-reanimated';
import { Press } from '#/design/buttons/Press';
import { CheckMark } from '#/design/icons/CheckMark';
import { Glyph } from '#/design/icons/Glyph';
import { TurningChevron } from '#/design/icons/TurningChevron';
import { CARD_WIDTH } from '#/design/layout-widths';
import { fade } from '#/design/motion/entrances';
import { DURATION, motion } from '#/design/motion/motion';
import { useHeir } from '#/design/motion/useHeir';
import { Pill } from '#/design/status/Pill';
import { Card } from '#/design/surfaces/Card';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, space, type } from '#/design/theme';
import { useKeptChoice } from '#/state/kept-choice';
import { approvalResult } from './approval-results';
import { commandOf, descriptionOf, subjectOf, titleOf } from './approval-words';
import { CommandBox } from './CommandBox';
import { costText } from './cost-text';

interface SettledApprovalProps {
  approval: TurnApproval;
  /** It was answered while it was on screen. */
  isNews: boolean;
}

/** One line: what was asked, and how it ended. Opened, it shows the whole question. */
export function SettledApproval({ approval, isNews }: SettledApprovalProps) {
  // May be missing: then there is neither mark nor pill, and the spoken label ends with the
  // subject. A result whose mark is neither 'check' nor 'cross' shows its pill alone.
  const result = approvalResult(approval);
  const title = titleOf(approval);
  const description = descriptionOf(approval);
  const command = commandOf(approval);
  const subject = subjectOf(approval);
  // Says whether the row is unfolded, not whether the question still awaits an answer. The key
  // comes from the question, so each keeps its own choice, and the prefix sets it apart from keys
  // such as those of `LongText`, which are the text itself. With no choice kept yet, the row
  // starts closed.
  const [isOpen = false, setOpen] = useKeptChoice(`approval ${questionKey(approval)}`);
  // Called each time, as hooks must be, but its props are spread only for news; spreading false
  // adds nothing.
  const heir = useHeir();
  // Two animated views share the work: the outer one takes the heir's props and fades out on
  // leaving, the inner one fades in. Putting both on one view would make the heir part of what
  // fades in.
  return (
    <Animated.View {...(isNews && heir)} exiting={motion(FadeOut.duration(DURATION.base))} style={CARD_WIDTH}>
      {/* What still fades in can't take the keyboard. */}
      <Animated.View entering={isNews ? fade(DURATION.base) : undefined}>
        <Card style={styles.card}>
          <Press
            scale={0.99}
            expanded={isOpen}
            accessibilityLabel={speak(title, verbatim(subject), result && verbatim(result.text))}
            onPress={() => setOpen(!isOpen)}
            style={styles.line}
          >
            {result?.mark === 'check' ? <CheckMark /> : null}
            {result?.mark === 'cross' ? <Glyph name="x" color={colors.textDim} /> : null}
            <View style={styles.words}>
              {/* Two texts, since each may run its own way, and is cut at its own end. */}
              <View style={styles.asked}>
                <Text
                  numberOfLines={1}
                  maxFontSizeMultiplier={ROW_MAX_SCALE}
                  style={[type.small, styles.title]}
                >
                  {title}
                  {subject ? verbatim(' ·') : null}
                </Text>
                {subject ? (
                  <Text
                    numberOfLines={1}
                    maxFontSizeMultiplier={ROW_MAX_SCALE}
                    style={[type.small, styles.subject]}
                  >
                    {verbatim(subject)}
                  </Text>
                ) : null}
              </View>
              {result ? <Pill lines={3} label={verbatim(result.text)} tone={result.tone} /> : null}
            </View>
            <TurningChevron open={isOpen} size={14} />
          </Press>
          {isOpen && description ? (
            <Text selectable style={type.small}>
              {verbatim(description)}
            </Text>
          ) : null}
          {isOpen && command ? <CommandBox command={command} /> : null}
          {isOpen && approval.cost ? (
            <Text style={type.small}>{verbatim(costText(approval.cost))}</Text>
          ) : null}
        </Card>
      </Animated.View>
    </Animated.View>
  );
}

/**
 * The basis of 140 decides when the result wraps. In 220 points, a pill of 100 doesn't fit beside
 * it, since 140 + 100 is already more before the gap, so the pill moves below and the words grow
 * to the full width.
 */
const styles = StyleSheet.create({
  card: { gap: space(2), paddingVertical: space(1) },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space(2),
    minHeight: height.lg,
    paddingVertical: space(1.5),
    borderRadius: radius.sm,
  },
  // On a narrow screen the result takes a line of its own.
  words: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space(2) },
  asked: { flexDirection: 'row', gap: space(1), flexGrow: 1, flexShrink: 1, flexBasis: 140 },
  title: { flexShrink: 0, maxWidth: '100%' },
  // Gives way before the title does.
  subject: { flexShrink: 1 },
});
