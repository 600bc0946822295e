/*
 * Draws one answer for the teacher to judge: the question, what the student wrote or photographed,
 * the rubric and the feedback. It keeps no grading state. The answer comes in as a prop, ticks and
 * moves go out through onTick and onGo, and the result returns with the next render. The rubric
 * rows and the pins on the pages both read the current ticks, so they agree before anything is
 * saved.
 */
import type { AssignmentQuestion, RubricItem } from '@ruvo/protocol/learning/grading-records';
import { useLayoutEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { Icon } from '#/design/icons/Icon';
import { Card } from '#/design/surfaces/Card';
import type { ScrollView } from '#/design/surfaces/scrolling';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Section } from '#/design/work-kit/Section';
import { Body } from '#/features/learning/kit/Body';
import { Markdown } from '#/features/rich-text/Markdown';
import { joined } from '#/i18n/joined';
import { trf } from '#/i18n/lookup';
import { layoutIsRtl } from '#/platform/locale';
import type { ShownAnswer } from './grade-work';
import { pagesFor, pinsForPage } from './grading-rules';
import { PageImage } from './PageImage';
import { AdjustmentRow, RubricRow } from './RubricRow';

interface AnswerViewProps {
  answer: ShownAnswer;
  /** How many answers there are. */
  total: number;
  /**
   * Items of the whole assignment; the ones for the question on view are picked out below.
   */
  rubric: readonly RubricItem[];
  questions: readonly AssignmentQuestion[];
  /** Every answer is reviewed. */
  isDone: boolean;
  /**
   * Gets a place counted from 0 and not checked here: on the first answer Previous asks for -1, so
   * the receiver has to deal with both ends.
   */
  onGo: (index: number) => void;
  onTick: (item: string) => void;
}

export function AnswerView({ answer, total, rubric, questions, isDone, onGo, onTick }: AnswerViewProps) {
  const { cell, index, submission, question, grade, ticked } = answer;
  // Only these can be ticked here. The full rubric still goes to pinsForPage.
  const items = rubric.filter(({ questionId }) => questionId === question.id);
  const scroller = useRef<ScrollView>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each answer begins at its top
  useLayoutEffect(() => {
    // A layout effect runs before the new answer is painted, so it isn't seen at the scroll offset
    // of the one before. It depends on the ids and not on the answer object, so ticking an item
    // leaves the scroll position alone.
    scroller.current?.scrollTo({ y: 0, animated: false });
  }, [submission.id, question.id]);
  return (
    <Body ref={scroller}>
      <View style={styles.places}>
        <IconButton icon={arrow(false)} label="Previous" size={height.lg} onPress={() => onGo(index - 1)} />
        <Live style={styles.place}>
          <Text numberOfLines={2} style={styles.name}>
            {verbatim(joined(trf('Q{label}', { label: cell.questionLabel }), cell.studentName))}
          </Text>
          <Text style={type.small}>
            {verbatim(trf('{position} of {total}{question}', { position: index + 1, total, question: '' }))}
          </Text>
        </Live>
        <IconButton icon={arrow(true)} label="Next" size={height.lg} onPress={() => onGo(index + 1)} />
      </View>

      <Card style={styles.question}>
        <Markdown text={question.prompt_md} size="sm" tight />
        {question.expected_md ? (
          <Markdown text={trf('**Expected:** {answer}', { answer: question.expected_md })} size="sm" tight />
        ) : null}
      </Card>

      {submission.textMd ? (
        <Card>
          <Markdown text={submission.textMd} size="sm" tight />
        </Card>
      ) : null}
      {pagesFor(submission, question.id).map((page) => {
        // pagesFor gives places in submission.pages counted from 0. A place without a page draws
        // nothing.
        const shown = submission.pages[page];
        // Pages are counted from 1 here, so place 0 asks for page 1. The grade is copied with the
        // current ticks in place of its applied items; with the stored ones, a pin would lag
        // behind its checkbox until the grade is saved.
        const pins = pinsForPage(page + 1, questions, [{ ...grade, appliedItems: [...ticked] }], rubric);
        return shown ? <PageImage key={`${submission.id} ${page}`} page={shown} pins={pins} /> : null;
      })}

      {items.length > 0 || grade.adjustments.length > 0 ? (
        <Section title="Rubric">
          <View style={styles.rubric}>
            {items.map((item) => (
              <RubricRow
                key={item.id}
                item={item}
                checked={item.id !== undefined && ticked.includes(item.id)}
                onPress={() => item.id && onTick(item.id)}
              />
            ))}
            {grade.adjustments.map((adjustment, place) => (
              <AdjustmentRow key={place} adjustment={adjustment} />
            ))}
          </View>
        </Section>
      ) : null}

      {grade.feedbackMd ? (
        <Section title="Feedback for the student">
          <Card>
            <Markdown text={grade.feedbackMd} size="sm" tight />
          </Card>
        </Section>
      ) : null}

      {isDone ? (
        <View style={styles.done}>
          <Icon name="checkmark-circle" size={20} color={colors.successText} />
          <Text style={styles.doneText}>
            Everything is reviewed. Export the grades or each student's feedback.
          </Text>
        </View>
      ) : null}
    </Body>
  );
}

/**
 * Chevrons follow the reading direction. Left to right, forward compares true with false and gives
 * chevron-forward; right to left, it compares true with true and gives chevron-back.
 */
const arrow = (isForward: boolean) => (isForward === layoutIsRtl() ? 'chevron-back' : 'chevron-forward');

/**
 * The place between the two arrows takes the remaining width, so a long student name wraps to its
 * two lines and doesn't push the arrows out.
 */
const styles = themed(() =>
  StyleSheet.create({
    places: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
    place: { flex: 1, alignItems: 'center' },
    name: { ...type.heading, textAlign: 'center' },
    question: { gap: space(3) },
    rubric: { gap: space(2) },
    done: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(3),
      padding: space(4),
      borderRadius: radius.field,
      backgroundColor: colors.successSoft,
    },
    doneText: { ...type.ui, flex: 1, color: colors.successText },
  }),
);
