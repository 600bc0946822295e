import type { AssignmentQuestion, RubricItem } from '@ruvo/protocol/learning/grading-records';
import { useLayoutEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { Icon } from '#/design/icons/Icon';
import { Pill, type PillProps } from '#/design/status/Pill';
import { Ring } from '#/design/status/Ring';
import { Card } from '#/design/surfaces/Card';
import type { ScrollView } from '#/design/surfaces/scrolling';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, height, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { Section } from '#/design/work-kit/Section';
import { Body } from '#/features/learning/kit/Body';
import { pointsOf, pts } from '#/features/learning/kit/points';
import { Markdown } from '#/features/rich-text/Markdown';
import { joined } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';
import { layoutIsRtl } from '#/platform/locale';
import type { ShownAnswer } from './grade-work';
import { pagesFor, pinsForPage, scoreWith } from './grading-rules';
import { PageImage } from './PageImage';
import { AdjustmentRow, RubricRow } from './RubricRow';

interface AnswerViewProps {
  answer: ShownAnswer;
  /** How many answers there are. */
  total: number;
  rubric: readonly RubricItem[];
  questions: readonly AssignmentQuestion[];
  /** Every answer is reviewed. */
  isDone: boolean;
  onGo: (index: number) => void;
  onTick: (item: string) => void;
}

export function AnswerView({ answer, total, rubric, questions, isDone, onGo, onTick }: AnswerViewProps) {
  const { cell, index, submission, question, grade, ticked } = answer;
  const isBlank = !grade.id && ticked.length === 0 && grade.adjustments.length === 0;
  const score = scoreWith(question.points, rubric, question.id, ticked, grade.adjustments);
  const items = rubric.filter(({ questionId }) => questionId === question.id);
  const scroller = useRef<ScrollView>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each answer begins at its top
  useLayoutEffect(() => {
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
            {verbatim(trf('{position} of {total}', { position: index + 1, total }))}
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
        const shown = submission.pages[page];
        const pins = pinsForPage(page + 1, questions, [{ ...grade, appliedItems: [...ticked] }], rubric);
        return shown ? <PageImage key={`${submission.id} ${page}`} page={shown} pins={pins} /> : null;
      })}

      <Card style={styles.score}>
        <Ring
          size={64}
          stroke={6}
          share={isBlank || question.points === 0 ? 0 : score / question.points}
          color={scoreColor(score, question.points)}
        >
          <Text maxFontSizeMultiplier={1.1} style={styles.points}>
            {verbatim(isBlank ? '–' : pts(score))}
          </Text>
        </Ring>
        <Live style={styles.verdict}>
          <Text role="heading" aria-level={2} style={type.heading}>
            {verbatim(pointsOf(isBlank ? null : score, question.points))}
          </Text>
          <Pill {...standing(answer)} lines={2} />
        </Live>
      </Card>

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

const arrow = (isForward: boolean) => (isForward === layoutIsRtl() ? 'chevron-back' : 'chevron-forward');

function scoreColor(score: number, most: number) {
  if (score >= most) return colors.success;
  return score > 0 ? colors.warning : colors.danger;
}

function standing({ cell, grade }: ShownAnswer): { label: Words; tone: PillProps['tone'] } {
  if (cell.status === 'approved') return { label: 'Approved', tone: 'ok' };
  if (cell.status === 'edited') return { label: 'Edited', tone: 'ok' };
  if (!grade.id) return { label: 'Not graded yet', tone: 'dim' };
  const sure = grade.aiConfidence
    ? trf('{percent}% sure', { percent: Math.round(grade.aiConfidence * 100) })
    : null;
  return { label: verbatim(joined(tr("Ruvo's draft"), sure)), tone: 'accent' };
}

const styles = themed(() =>
  StyleSheet.create({
    places: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
    place: { flex: 1, alignItems: 'center' },
    name: { ...type.heading, textAlign: 'center' },
    question: { gap: space(3) },
    score: { flexDirection: 'row', alignItems: 'center', gap: space(4) },
    points: { ...type.ui, fontWeight: weight.semibold, fontVariant: ['tabular-nums'] },
    verdict: { flex: 1, gap: space(1), alignItems: 'flex-start' },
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
